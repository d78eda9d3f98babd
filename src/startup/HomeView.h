#pragma once
#include "startup/HomeElementView.h"

// The results of all contests, to be looked through.
class HomeViewModel : public BaseViewModel {
 public:
  using Show = std::function<void(const HomeListAdapter::Items& more)>;
  void FetchContest(int shown, Show callBack);
  void OnViewUpdate() override;

 private:
  void WaitForFirst();
  void Ask();

  Show show_;  // none unless an answer is awaited
  int shown_ = 0, secondsWaited_ = 0;
};

class HomeView : public UIView<HomeViewModel>, public ISingletonView {
 public:
  Ref<::HomeListAdapter> HomeListAdapter;
  struct Fields : ViewFields<&HomeView::HomeListAdapter> {};

  void FinishInit() override;
};
