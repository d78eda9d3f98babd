#include "startup/HomeView.h"

#include "base/Needed.h"
#include "shell/ServiceManager.h"
#include "startup/Entrance.h"
#include "startup/FinishedContests.h"
#include "ui/UIViewController.h"

static const Registered<HomeView> registered;
static const Entrance<MainToggleTag::ChallengeResultToggle> entrance([] { UIViewController::Instance().LoadView<HomeView>(); });

void HomeViewModel::FetchContest(int shown, std::function<void(const HomeListAdapter::Items&)> callBack) {
  FinishedContests& finished = Needed(Service<FinishedContests>().Get());
  if (finished.IsEmpty()) ShowLoadingIcon();
  finished.Fetch(shown, Weakly(this, [this, callBack = std::move(callBack)](const HomeListAdapter::Items& more) {
    CloseLoadingIcon();
    callBack(more);
  }));
}

void HomeView::FinishInit() {
  const auto fetch = [this](auto completed) { ViewModel().FetchContest(HomeListAdapter->ItemsCount(), completed); };
  HomeListAdapter->InitAdapter([] {}, fetch);
}
