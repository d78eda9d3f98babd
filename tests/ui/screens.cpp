#include <gtest/gtest.h>

#include "engine/loop/Engine.h"
#include "engine/ui/LayoutType.h"
#include "engine/ui/Template.h"
#include "shell/MainScene.h"
#include "ui/UIViewController.h"

namespace {

std::string trace;
void Note(std::string_view what) { trace.append(what).append(" "); }
std::string Taken() { return std::exchange(trace, {}); }

struct TraceModel : BaseViewModel {
  void OnViewShowing() override { Note("showing"); }
  void OnViewShowed() override { Note("showed"); }
  void OnViewUpdate() override { Note("update"); }
};

template <class Model>
struct TraceView : UIView<Model> {
  void Init() override { Note("init"); }
  void FinishInit() override {
    Note("finish");
  }
};

// There is nothing left for it to show.
struct HastyView : UIView<TraceModel> {
  Ref<::Text> Title;
  struct Fields : ViewFields<&HastyView::Title> {};
  void FinishInit() override {
    UIViewController::Instance().CloseView(&ViewModel());
    Title->SetText("still there");
    ViewModel().OnViewUpdate();
    Note("finish");
  }
};

struct FailingModel : TraceModel {
  void OnViewUpdate() override { throw std::runtime_error("no data yet"); }
};
struct FailingView : TraceView<FailingModel> {};

struct PlainView : TraceView<TraceModel> {};
struct FirstPopupView : TraceView<TraceModel>, IPopupView {};
struct SecondPopupView : TraceView<TraceModel>, IPopupView {};
struct ThirdPopupView : TraceView<TraceModel>, IPopupView {};
struct TabView : TraceView<TraceModel>, ISingletonView {};
struct OtherTabView : TraceView<TraceModel>, ISingletonView {};

template <class... Types> struct All : Registered<Types>... {};
const All<HastyView, FailingView, PlainView, FirstPopupView, SecondPopupView, ThirdPopupView, TabView, OtherTabView> registered;

class Screens : public testing::Test {
 protected:
  Screens() {
    UIViewController::Clear();
    BuildMainScene();
    engine.Step(0);
    Taken();
  }
  template <class View>
  void Load() {
    screens().LoadView<View>([](auto& view, auto& model) {
      Note("loaded:" + view.Name());
      model.OnClosed += [] { Note("closed"); };
    });
  }
  template <class View>
  void Close() { screens().CloseView(&screens().GetView<View>()->ViewModel()); }
  UIViewController& screens() { return UIViewController::Instance(); }

  Engine engine;
};

}  // namespace

TEST_F(Screens, OpenAndCloseInTheirOrder) {
  Load<PlainView>();
  EXPECT_EQ(Taken(), "showing update init loaded:PlainView ");
  engine.Step(0);
  EXPECT_EQ(Taken(), "showed finish ");
  Load<PlainView>();  // a second one is refused
  EXPECT_EQ(Taken(), "");
  const Ref<PlainView> view = screens().GetView<PlainView>();
  view->OnViewClosed += [](BaseView& closed) { Note(closed.ViewModelBase() ? "event with model" : "event"); };
  Close<PlainView>();
  EXPECT_EQ(Taken(), "event closed ");
  EXPECT_FALSE(view);
  EXPECT_FALSE(screens().GetView<PlainView>());
  engine.Step(1);
  EXPECT_EQ(Taken(), "");  // no subscription is left
}

TEST_F(Screens, MayCloseThemselvesWhileTheyOpen) {
  Load<HastyView>();
  const Ref<HastyView> view = screens().GetView<HastyView>();
  Taken();
  engine.Step(0);
  EXPECT_EQ(Taken(), "showed update finish closed ");
  EXPECT_FALSE(view);
  EXPECT_FALSE(screens().GetView<HastyView>());
}

TEST_F(Screens, AreWholeWhenTheirFirstUpdateFails) {
  Load<FailingView>();
  engine.Step(0);
  EXPECT_EQ(Taken(), "showing init loaded:FailingView showed finish ");
}

TEST_F(Screens, PopupsWaitForEachOther) {
  Load<FirstPopupView>();
  Load<SecondPopupView>();
  Load<ThirdPopupView>();
  Load<PlainView>();
  EXPECT_EQ(screens().GetViewList<IPopupView>().size(), 1u);
  EXPECT_TRUE(screens().GetView<PlainView>());
  Close<FirstPopupView>();
  EXPECT_TRUE(screens().GetView<SecondPopupView>());
  EXPECT_FALSE(screens().GetView<ThirdPopupView>());
  Close<SecondPopupView>();
  EXPECT_TRUE(screens().GetView<ThirdPopupView>());
}

TEST_F(Screens, ANewTabClosesTheOldOne) {
  Load<TabView>();
  Load<OtherTabView>();
  EXPECT_FALSE(screens().GetView<TabView>());
  EXPECT_TRUE(screens().GetView<OtherTabView>());
}

TEST_F(Screens, AClosingScreenShowsButNoLongerReacts) {
  Load<PlainView>();
  const Ref<PlainView> view = screens().GetView<PlainView>();
  view->PanelTweenEffect = PanelTweenEffect::Pop;
  view->TweenTarget = &view->RectTransform();
  Close<PlainView>();
  EXPECT_TRUE(view);
  Load<PlainView>();  // already possible
  EXPECT_NE(screens().GetView<PlainView>().Get(), view.Get());
  engine.Step(0.2f);
  EXPECT_TRUE(view);
  engine.Step(0.2f);
  engine.Step(0);
  EXPECT_FALSE(view);
}

TEST_F(Screens, NothingOpensWhileASceneIsTornDown) {
  Load<FirstPopupView>();
  Load<SecondPopupView>();
  Taken();
  engine.LoadScene([] { BuildMainScene(); });
  UIViewController::Clear();
  engine.Step(0);
  EXPECT_EQ(Taken().find("loaded"), std::string::npos);
  EXPECT_TRUE(screens().GetViewList<BaseView>().empty());
}
