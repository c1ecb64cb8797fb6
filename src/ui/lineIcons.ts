import ArrowDown from '@ant-design/icons-svg/lib/asn/ArrowDownOutlined';
import ArrowLeft from '@ant-design/icons-svg/lib/asn/ArrowLeftOutlined';
import ArrowRight from '@ant-design/icons-svg/lib/asn/ArrowRightOutlined';
import ArrowUp from '@ant-design/icons-svg/lib/asn/ArrowUpOutlined';
import Bell from '@ant-design/icons-svg/lib/asn/BellOutlined';
import Calendar from '@ant-design/icons-svg/lib/asn/CalendarOutlined';
import Camera from '@ant-design/icons-svg/lib/asn/CameraOutlined';
import Check from '@ant-design/icons-svg/lib/asn/CheckOutlined';
import CloseCircle from '@ant-design/icons-svg/lib/asn/CloseCircleOutlined';
import Compass from '@ant-design/icons-svg/lib/asn/CompassOutlined';
import Copy from '@ant-design/icons-svg/lib/asn/CopyOutlined';
import CreditCard from '@ant-design/icons-svg/lib/asn/CreditCardOutlined';
import Delete from '@ant-design/icons-svg/lib/asn/DeleteOutlined';
import Edit from '@ant-design/icons-svg/lib/asn/EditOutlined';
import Environment from '@ant-design/icons-svg/lib/asn/EnvironmentOutlined';
import Gift from '@ant-design/icons-svg/lib/asn/GiftOutlined';
import History from '@ant-design/icons-svg/lib/asn/HistoryOutlined';
import Home from '@ant-design/icons-svg/lib/asn/HomeOutlined';
import Idcard from '@ant-design/icons-svg/lib/asn/IdcardOutlined';
import Lock from '@ant-design/icons-svg/lib/asn/LockOutlined';
import Logout from '@ant-design/icons-svg/lib/asn/LogoutOutlined';
import Mail from '@ant-design/icons-svg/lib/asn/MailOutlined';
import Notification from '@ant-design/icons-svg/lib/asn/NotificationOutlined';
import Phone from '@ant-design/icons-svg/lib/asn/PhoneOutlined';
import Picture from '@ant-design/icons-svg/lib/asn/PictureOutlined';
import Safety from '@ant-design/icons-svg/lib/asn/SafetyOutlined';
import Search from '@ant-design/icons-svg/lib/asn/SearchOutlined';
import Setting from '@ant-design/icons-svg/lib/asn/SettingOutlined';
import Shop from '@ant-design/icons-svg/lib/asn/ShopOutlined';
import Swap from '@ant-design/icons-svg/lib/asn/SwapOutlined';
import Tag from '@ant-design/icons-svg/lib/asn/TagOutlined';
import Wallet from '@ant-design/icons-svg/lib/asn/WalletOutlined';
import type { IconDefinition } from '@ant-design/icons-svg/lib/types';

// One import each, as the package's own list would bring all of its 800 icons. They are drawn here
// because the icon font made from them fills in the holes: its magnifying glass is a black disc.
export const lineIcons = {
  'arrow-down': ArrowDown,
  'arrow-left': ArrowLeft,
  'arrow-right': ArrowRight,
  'arrow-up': ArrowUp,
  bell: Bell,
  calendar: Calendar,
  camera: Camera,
  card: CreditCard,
  checkmark: Check,
  'close-circle': CloseCircle,
  copy: Copy,
  discover: Compass,
  edit: Edit,
  gift: Gift,
  history: History,
  home: Home,
  idcard: Idcard,
  location: Environment,
  lock: Lock,
  logout: Logout,
  mail: Mail,
  phone: Phone,
  picture: Picture,
  safety: Safety,
  search: Search,
  setting: Setting,
  shop: Shop,
  swap: Swap,
  tag: Tag,
  ticket: Notification,
  trash: Delete,
  wallet: Wallet,
} satisfies Record<string, IconDefinition>;
