#include "tests/ui/RunningGame.h"
#include "ui/BasicRewardPopupView.h"
#include "ui/LoadingView.h"
#include "ui/PopupView.h"

namespace {

class Popups : public RunningGame {
 protected:
  PopupView& Ask(std::optional<PopupButtonInfo> yes, std::optional<PopupButtonInfo> no = {}) {
    PopupView& popup = Open<PopupView>([&](auto&, PopupViewModel& model) { model.Init("Sure?", "Think again.", yes, no); });
    Run(0.4f);  // it has opened
    return popup;
  }
};

template <class View, class Callback>
concept CanOpen = requires(Callback onLoaded) { UIViewController::Instance().LoadView<View>(onLoaded); };

}  // namespace

// When their turn comes, the caller's variables are gone.
TEST_F(Popups, ThatMayHaveToWaitTakeNoReferences) {
  std::string title;
  const auto pointing = [&](auto&, auto&) { title.clear(); };
  const auto holding = [title](auto&, auto& model) { model.Init(title, "", {}); };
  EXPECT_FALSE((CanOpen<PopupView, decltype(pointing)>));
  EXPECT_TRUE((CanOpen<PopupView, decltype(holding)>));
  EXPECT_TRUE((CanOpen<LoadingView, decltype(pointing)>)) << "It never waits.";
}

TEST_F(Popups, ShowTheButtonsThatTheyAreGiven) {
  const Color red{1, 0, 0, 1};
  const struct { std::optional<PopupButtonInfo> yes, no; } cases[] = {{{}, {}}, {{{"Yes"}}, {}}, {{{"Yes"}}, {{"Delete", nullptr, true}}}};
  for (const auto& [yes, no] : cases) {
    PopupView& popup = Ask(yes, no);
    EXPECT_EQ(popup.YesBtn->Owner().IsActive(), yes.has_value());
    EXPECT_EQ(popup.NoBtn->Owner().IsActive(), no.has_value());
    EXPECT_FALSE(popup.Icon->Owner().IsActive());
    EXPECT_NE(popup.YesBtn->Text->Color, red);
    EXPECT_EQ(popup.NoBtn->Text->Color == red, no.has_value());
    screens().CloseView(&popup.ViewModel());
    Run(0.4f);
  }
}

// Whatever the button pays or sends happens once, however fast the player's finger is.
TEST_F(Popups, AClosingOneNoLongerReacts) {
  std::string heard;
  const Ref<PopupView> popup = &Ask(PopupButtonInfo{"Pay", [&](auto&) { heard += "paid "; }},
                                    PopupButtonInfo{"No", [&](auto&) { heard += "left "; }});
  Tap(*popup->YesBtn);
  Tap(*popup->YesBtn);
  engine.Step(0.1f);
  ASSERT_TRUE(popup);
  Tap(*popup->YesBtn);
  Tap(*popup->NoBtn);
  EXPECT_EQ(heard, "paid ");
  Run(0.4f);
  EXPECT_FALSE(popup);
}

// "Delete" passes where "Keep it" was a moment ago.
TEST_F(Popups, AnOpeningOneDoesNotReactYet) {
  bool isDeleted = false;
  const PopupButtonInfo remove{"Delete", [&](auto&) { isDeleted = true; }};
  PopupView& popup = Open<PopupView>([&](auto&, auto& model) { model.Init("", "", remove); });
  Run(0.2f);
  Tap(*popup.YesBtn);
  EXPECT_FALSE(isDeleted);
  Run(0.2f);
  Tap(*popup.YesBtn);
  EXPECT_TRUE(isDeleted);
}

TEST_F(Popups, OneThatAButtonOpensComesWhenTheFirstIsGone) {
  const Ref<PopupView> first = &Ask(PopupButtonInfo{"More", [](auto&) {
    UIViewController::Instance().LoadView<PopupView>([](auto&, auto& model) { model.Init("Second", "", {}); });
  }});
  Tap(*first->YesBtn);
  EXPECT_FALSE(screens().GetView<PopupView>());
  Run(0.4f);
  EXPECT_FALSE(first);
  EXPECT_EQ(screens().GetView<PopupView>()->Title->Value, "Second");
}

TEST_F(Popups, ARewardCountsUpAndClosesByItself) {
  const auto earn = [](auto&, auto& model) { model.Init(CurrencyType::CURRENCY_GEM, 250); };
  Ref<BasicRewardPopupView> popup = &Open<BasicRewardPopupView>(earn);
  EXPECT_EQ(popup->Message->Value, "0");
  Run(1.6f);
  EXPECT_EQ(popup->Message->Value, "250");
  Run(0.8f);
  EXPECT_TRUE(screens().GetView<BasicRewardPopupView>());
  Run(0.2f);
  EXPECT_FALSE(screens().GetView<BasicRewardPopupView>());
  Run(0.4f);
  EXPECT_FALSE(popup);

  popup = &Open<BasicRewardPopupView>(earn);
  Run(1);
  Tap(*popup->CloseBtn);
  const std::string shown = popup->Message->Value;
  engine.Step(0.1f);
  EXPECT_EQ(popup->Message->Value, shown);  // the count stands still
  Run(3);  // and the timer closes nothing else
  EXPECT_FALSE(popup);
}
