#pragma once
#include "base/Needed.h"
#include "contest/ContestResultElementView.h"
#include "engine/ui/RawImage.h"
#include "inbox/InBoxObject.h"

namespace Tovani::KIV::DB { class Contest; }

// The result of an entry in short: the look, its score and rank, and which scores win what. A film doubles the money.
class ContestResultPpopupViewModel : public BaseViewModel {
 public:
  void Init(std::shared_ptr<Tovani::KIV::DB::Contest> contest, std::shared_ptr<::InBoxObject> message);
  const ContestEntityInfo& Entry() const { return Needed(Needed(message_).ContestEntityInfo); }
  int Score() const;
  ContestResultElementList::Items CRVM() const;  // hers is marked

  bool CanCollect() const;
  bool AdLoadeded() const;
  void OnCollectBtnClicked() { Collect(1); }
  void OnDoubleBtnClicked();

 private:
  void Collect(int factor);

  std::shared_ptr<Tovani::KIV::DB::Contest> contest_;
  std::shared_ptr<::InBoxObject> message_;
};

class ContestResultPpopupView : public UIView<ContestResultPpopupViewModel>, public IPopupView {
 public:
  Ref<RawImage> SubmitImage;
  Ref<::Text> Title, Score, Rank;
  Ref<ContestResultElementList> ListView;
  Ref<Button> CollectBtn, DoubleBtn, CloseBtn;
  struct Fields : ViewFields<&ContestResultPpopupView::SubmitImage, &ContestResultPpopupView::Title, &ContestResultPpopupView::Score,
                             &ContestResultPpopupView::Rank, &ContestResultPpopupView::ListView, &ContestResultPpopupView::CollectBtn,
                             &ContestResultPpopupView::DoubleBtn, &ContestResultPpopupView::CloseBtn> {};

  void FinishInit() override;
};
