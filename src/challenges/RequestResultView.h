#pragma once
#include "challenges/RequestVerdict.h"
#include "startup/Entrance.h"
#include "ui/widgets/StarController.h"

// The customer looks into the mirror: everything that she asked for is counted, and she says what she thinks. Then she pays.
class RequestResultViewModel : public BaseViewModel {
 public:
  void Init(std::shared_ptr<Tovani::KIV::DB::Request> request);  // of what she wears now
  const RequestVerdict& Verdict() const { return verdict_; }

  void PresentLook();
  void ReactToVerdict();
  void OnContinueClicked();
  void Close() override;

 private:
  void Strike(std::vector<int> poses);

  std::shared_ptr<Tovani::KIV::DB::Request> request_;
  RequestVerdict verdict_;
};

class RequestResultView : public UIView<RequestResultViewModel>, public IStage {
 public:
  static constexpr UILayer Layer = UILayer::Overlay;

  Ref<::RectTransform> Panel;
  Ref<::Text> CalculateText, Score, MsgText;
  Ref<::StarController> StarController;
  Ref<Object> Requirement, Bonus, Restriction;  // the three parts of the bill
  Ref<::RequirementList> RequirementList, BonusList, RestrictionList;
  Ref<Button> BtnTapToContinue, BtnContinue;
  struct Fields : ViewFields<&RequestResultView::Panel, &RequestResultView::CalculateText, &RequestResultView::Score,
                             &RequestResultView::MsgText, &RequestResultView::StarController, &RequestResultView::Requirement,
                             &RequestResultView::Bonus, &RequestResultView::Restriction, &RequestResultView::RequirementList,
                             &RequestResultView::BonusList, &RequestResultView::RestrictionList, &RequestResultView::BtnTapToContinue,
                             &RequestResultView::BtnContinue> {};

  void FinishInit() override;
  bool HoldsBackLevelUps() const override { return true; }

 private:
  Routine CountPoints();
  Routine CountPart(Ref<Object> part, Ref<::RequirementList> list, const ::RequirementList::Items& rows);
  void Add(const RequirementElementViewModel& row);
  void ShowPanel();
  void ShowVerdict();

  int total_ = 0;
};
