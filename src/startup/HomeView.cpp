#include "startup/HomeView.h"

#include "base/Needed.h"
#include "data/GlobalNamingText.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "startup/Entrance.h"
#include "startup/FinishedContests.h"
#include "ui/LoadingView.h"
#include "ui/PopupView.h"
#include "ui/UIViewController.h"

static const Registered<HomeView> registered;
static const Entrance<MainToggleTag::ChallengeResultToggle> entrance([] { UIViewController::Instance().LoadView<HomeView>(); });

void HomeViewModel::FetchContest(int shown, Show callBack) {
  shown_ = shown, show_ = std::move(callBack);
  if (Needed(Service<FinishedContests>().Get()).IsEmpty()) WaitForFirst();
  Ask();
}

// What was asked for more than once may be answered as often, the last time when the list already waits for what follows.
void HomeViewModel::Ask() {
  secondsWaited_ = 0;
  Service<FinishedContests>()->Fetch(shown_, Weakly(this, [this, asked = shown_](const HomeListAdapter::Items& more) {
    if (IsLoading()) CloseLoadingIcon();
    if (asked != shown_) return;
    if (const Show show = std::exchange(show_, nullptr)) show(more);
  }));
}

// While the server is away it is asked again and again, also after she has given up: what it has comes as soon as it is back.
void HomeViewModel::OnViewUpdate() {
  BaseViewModel::OnViewUpdate();
  if (!show_ || ++secondsWaited_ <= GameManager::Instance()->NetworkTimeOut) return;
  GameManager::Instance()->ShowUnstableNetworkIcon();
  Ask();
}

// Whoever gives up reads why there is nothing.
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
