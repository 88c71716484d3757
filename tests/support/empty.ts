/**
 * A module without exports; the empty export makes it a module.
 */
export {};
