export interface StoreReview {
  hasAction(): Promise<boolean>;
  isAvailable(): Promise<boolean>;
  request(): Promise<void>;
}
