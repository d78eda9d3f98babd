#include "startup/HomeView.h"

#include "base/Needed.h"
#include "data/GlobalNamingText.h"
#include "shell/ServiceManager.h"
#include "startup/Entrance.h"
#include "startup/FinishedContests.h"
#include "ui/LoadingView.h"
#include "ui/PopupView.h"
#include "ui/UIViewController.h"

static const Registered<HomeView> registered;
static const Entrance<MainToggleTag::ChallengeResultToggle> entrance([] { UIViewController::Instance().LoadView<HomeView>(); });

void HomeViewModel::FetchContest(int shown, std::function<void(const HomeListAdapter::Items&)> callBack) {
  FinishedContests& finished = Needed(Service<FinishedContests>().Get());
  if (finished.IsEmpty()) WaitForFirst();
  finished.Fetch(shown, Weakly(this, [this, callBack = std::move(callBack)](const HomeListAdapter::Items& more) {
    CloseLoadingIcon();
    callBack(more);
  }));
}

// Whoever gives up reads why there is nothing. The next time that the tab is opened it asks again.
void HomeViewModel::WaitForFirst() {
  ShowLoadingIcon();
  const auto overlay = UIViewController::Instance().GetView<LoadingView>();
  if (overlay) overlay->ViewModel().OnGivenUp += Weakly(this, [this] {
    CloseLoadingIcon();
    UIViewController::Instance().LoadView<PopupView>([texts = GlobalNamingText()](auto&, auto& popup) {
      popup.Init(texts->Read("NetworkError"), texts->Read("ServerAway"), PopupButtonInfo{texts->Okay()});
    });
  });
}

void HomeView::FinishInit() {
  const auto fetch = [this](auto completed) { ViewModel().FetchContest(HomeListAdapter->ItemsCount(), completed); };
  HomeListAdapter->InitAdapter([] {}, fetch);
}
