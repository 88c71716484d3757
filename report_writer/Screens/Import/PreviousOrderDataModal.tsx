export const PreviousOrderDataModal = () => null;
