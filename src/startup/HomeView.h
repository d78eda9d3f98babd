#pragma once
#include "startup/HomeElementView.h"

// The results of all contests, to be looked through.
class HomeViewModel : public BaseViewModel {
 public:
  void FetchContest(int shown, std::function<void(const HomeListAdapter::Items& more)> callBack);

 private:
  void WaitForFirst();
};

class HomeView : public UIView<HomeViewModel>, public ISingletonView {
 public:
  Ref<::HomeListAdapter> HomeListAdapter;
  struct Fields : ViewFields<&HomeView::HomeListAdapter> {};

  void FinishInit() override;
};
