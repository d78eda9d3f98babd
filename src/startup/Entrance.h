#pragma once
#include <map>

#include "base/Log.h"
#include "ui/UIViewController.h"

// Where a feature joins the game, said beside its screen or service, so that the top bar and the start need not know it.

// What lies behind a tab or a button that is always there. Without it the tab is not shown.
//   static const Entrance<MainToggleTag::ShopToggle> entrance([] { UIViewController::Instance().LoadView<ProductStoreView>(); });
enum class MainToggleTag { ChallengeResultToggle, EnterChallengeToggle, ProfileToggle, ShopToggle, InboxToggle, ClientRequestToggle };
enum class MainButton { Currency, Setting };

template <auto Door>
class Entrance {
 public:
  explicit Entrance(void (*open)()) { open_ = open; }
  static void Open() { if (open_) open_(); }
  static bool Exists() { return open_ != nullptr; }

 private:
  inline static void (*open_)() = nullptr;
};

// Neither what lies behind a tab nor the frame with the tabs themselves.
bool IsOverTabs(const BaseView& view);

// What a feature does at a moment of each start, such as making its service:
//   static const At<GameMoment::PlayerIsKnown> moment([] { Service<StickersService>() = std::make_shared<StickersService>(); });
enum class GameMoment {
  SceneIsMade,    // the managers are there, and no screen
  PlayerIsKnown,  // the record is there, nothing can be seen yet
  GameBegins,     // the home screen opens
  PlayerReturns,  // for one who knows it well: the gifts of the day
  FirstResult,    // the player has collected the first result of her career: from now on things are offered to her
};

template <GameMoment Moment>
class At {
 public:
  explicit At(void (*act)(), int turn = 0) { All().emplace(turn, act); }  // whoever comes after others says a later turn
  static void Run() { for (const auto& [turn, act] : All()) Safely("a moment of the game", act); }  // whatever fails for one feature

 private:
  static std::multimap<int, void (*)()>& All() {
    static std::multimap<int, void (*)()> all;
    return all;
  }
};

// A screen that takes the player away from the tabs. The latest one lies over those before it, and the top bar does what it says. There
// is always a way back: the top bar's button, or one of its own. What can be opened from anywhere has UILayer::Overlay, or it would lie
// unseen behind the dressing room.
struct IStage {
  static IStage* Top();    // the latest one; or none
  static void LeaveAll();  // before the player is led to a tab, which they would hide

  // For buttons that can be reached from other such screens: what is open already, below others, is led back to.
  template <class Screen>
  static void Show() {
    UIViewController::Instance().LoadView<Screen>();
    LeaveAbove(*UIViewController::Instance().GetView<Screen>());
  }

  virtual ~IStage() = default;
  virtual bool HidesTabs() const { return true; }
  virtual bool HasBackButton() const { return false; }
  virtual void GoBack() {}
  virtual bool HoldsBackLevelUps() const { return false; }  // they are shown when it is closed

 private:
  static void LeaveAbove(const IStage& stage);
};
