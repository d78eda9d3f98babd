#pragma once

// What lies behind the tabs and buttons that are always there. A feature says beside its screen how it opens:
//
//   static const Entrance<MainToggleTag::ShopToggle> entrance([] { UIViewController::Instance().LoadView<ProductStoreView>(); });

enum class MainToggleTag { ChallengeResultToggle, EnterChallengeToggle, ProfileToggle, ShopToggle, InboxToggle, ClientRequestToggle };
enum class MainButton { Currency, Setting, Deal };

template <auto Door>
class Entrance {
 public:
  explicit Entrance(void (*open)()) { open_ = open; }
  static void Open() { if (open_) open_(); }
  static bool Exists() { return open_; }

 private:
  inline static void (*open_)() = nullptr;
};
