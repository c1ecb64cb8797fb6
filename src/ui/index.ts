// For features. Files of this folder import each other directly.
export { default as AppDialog } from './AppDialog';
export { default as Avatar } from './Avatar';
export { default as Button, PrimaryButton, SecondaryButton, TextButton } from './Button';
export { ListGroup, ListRow } from './ListGroup';
export { default as MerchantCard } from './MerchantCard';
export { default as NavBar, BackButton, NavBarIconButton } from './NavBar';
