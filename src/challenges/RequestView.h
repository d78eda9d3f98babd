#pragma once
#include "challenges/RequestRewardElementView.h"
#include "challenges/RequirementElementView.h"
#include "engine/ui/Toggle.h"

namespace Tovani::KIV::DB { class Request; }

// The customer whose turn it is: her wishes, what she pays, and the way to dress her.
class RequestViewModel : public BaseViewModel {
 public:
  void OnViewShowing() override;
  const std::shared_ptr<Tovani::KIV::DB::Request>& Request() const { return request_; }  // none when nobody has come
  bool IsJoined() const;                                                                 // her job is taken: the fee is paid
  RequirementList::Items BonusList() const;                                              // without her secrets
  RequestRewardList::Items RewardList() const;

  void OnStyleLookClicked();

 private:
  void OpenDressup();

  std::shared_ptr<Tovani::KIV::DB::Request> request_;
  bool isLeaving_ = false;
};

class RequestView : public UIView<RequestViewModel>, public ISingletonView {
 public:
  Ref<Image> RequestImage, AvatarImage;
  Ref<::Text> RequestTitle, RequestDescription, NoRestrictionText, ReqTicket;
  Ref<Toggle> RequestPage, BonusPage, RestrictionPage, PrizePage;  // each shows its list
  Ref<::RequirementList> RequirementList, BonusList, RestrictionList;
  Ref<::RequestRewardList> RequestRewardList;
  Ref<Object> ReqTicketContainer;
  Ref<Button> BtnStyle;
  struct Fields : ViewFields<&RequestView::RequestImage, &RequestView::AvatarImage, &RequestView::RequestTitle,
                             &RequestView::RequestDescription, &RequestView::NoRestrictionText, &RequestView::ReqTicket,
                             &RequestView::RequestPage, &RequestView::BonusPage, &RequestView::RestrictionPage, &RequestView::PrizePage,
                             &RequestView::RequirementList, &RequestView::BonusList, &RequestView::RestrictionList,
                             &RequestView::RequestRewardList, &RequestView::ReqTicketContainer, &RequestView::BtnStyle> {};

  void FinishInit() override;

 private:
  void ShowRequest(const Tovani::KIV::DB::Request& request);

  int customer_ = 0;  // whose wishes are shown; each begins with them
};
