#include "shell/GameManager.h"
#include "shell/NetworkManager.h"
#include "startup/BubbleMessageView.h"
#include "startup/NetworkUnstableView.h"
#include "tests/ui/RunningGame.h"
#include "ui/LoadingView.h"
#include "ui/PopupView.h"
#include "ui/UIBlockView.h"

class Overlays : public RunningGame {
 protected:
  void Wait(int seconds) {
    while (seconds-- > 0) engine.Step(1);
  }
  template <class View>
  std::size_t Count() { return screens().GetLayer(UILayer::Top).GetAllInChildren<View>().size(); }
};

TEST_F(Overlays, LoadingMayBeLeftAfterAWhileAndEndsForAll) {
  PopupViewModel waiting, other;
  int timeOuts = 0;
  waiting.SetLoadingTimeOut(18, [&] { ++timeOuts; });
  waiting.ShowLoadingIcon();
  waiting.ShowLoadingIcon();
  engine.Step(0);
  ASSERT_EQ(Count<LoadingView>(), 1u);
  const Ref<LoadingView> overlay = screens().GetView<LoadingView>();
  const auto wait = [&](int seconds) {
    for (; seconds > 0; --seconds, waiting.OnViewUpdate()) Wait(1);
  };
  wait(14);
  EXPECT_FALSE(overlay->CloseBtn->Owner().IsActive());
  wait(1);
  EXPECT_TRUE(overlay->CloseBtn->Owner().IsActive());
  wait(3);
  EXPECT_EQ(timeOuts, 0);
  wait(2);
  EXPECT_EQ(timeOuts, 2);
  Tap(*overlay->CloseBtn);
  EXPECT_FALSE(overlay);
  EXPECT_TRUE(waiting.IsLoading());

  other.ShowLoadingIcon();
  waiting.CloseLoadingIcon();
  EXPECT_EQ(Count<LoadingView>(), 0u);
  EXPECT_FALSE(waiting.IsLoading());
  EXPECT_TRUE(other.IsLoading());
}

TEST_F(Overlays, LoadingEndsWithTheLastScreenThatWaits) {
  PopupViewModel first, second;
  first.ShowLoadingIcon();
  second.ShowLoadingIcon();
  first.Close();
  EXPECT_EQ(Count<LoadingView>(), 1u);
  second.Close();
  EXPECT_EQ(Count<LoadingView>(), 0u);
}

TEST_F(Overlays, MessagesComeOneASecondAndGo) {
  for (const char* message : {"one", "two", "three"}) GameManager::Instance()->AddToMessageList(message);
  std::string counts;
  for (int second = 0; second < 7; ++second) {
    Run(1);
    counts += ToText(Count<BubbleMessageView>()) + " ";
  }
  EXPECT_TRUE(counts.starts_with("1 2 3 ")) << counts;
  EXPECT_TRUE(counts.ends_with("0 ")) << counts;
}

TEST_F(Overlays, TheServersSilenceIsShownOnceAndItsFailureReplacesOtherPopups) {
  GameManager& game = *GameManager::Instance();
  game.ShowUnstableNetworkIcon();
  game.ShowUnstableNetworkIcon();
  EXPECT_EQ(screens().GetViewList<NetworkUnstableView>().size(), 1u);
  NetworkHandler& handler = NetworkManager::Instance()->NetworkHandler;
  handler.ServerAnswered.Emit();
  EXPECT_FALSE(screens().GetView<NetworkUnstableView>());

  Open<PopupView>([](auto&, auto& model) { model.Init("Level 13", "", {}); });
  handler.ServerFailed.Emit(nullptr);
  engine.Step(0);
  EXPECT_EQ(screens().GetView<PopupView>()->Title->Value, "Network Error");
}

TEST_F(Overlays, ABlockCatchesEveryTap) {
  const PopupView& popup = Open<PopupView>([](auto&, auto& model) { model.Init("", "", PopupButtonInfo{"Leave"}); });
  Run(0.4f);
  const Ref<UIBlockView> block = &Open<UIBlockView>();
  Tap(*popup.YesBtn);
  EXPECT_TRUE(screens().GetView<PopupView>());
  screens().CloseView(&block->ViewModel());
  Tap(*popup.YesBtn);
  EXPECT_FALSE(screens().GetView<PopupView>());
}
