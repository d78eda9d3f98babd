#include "challenges/RequestView.h"

#include "challenges/RequestDressup.h"
#include "challenges/RequestService.h"
#include "core/extensions/ImageExtensions.h"
#include "core/extensions/ToggleExtensions.h"
#include "data/GlobalNamingText.h"
#include "data/db/RequestRequirement.h"
#include "dressup/DressupView.h"
#include "player/UserDataService.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"
#include "shell/SoundTag.h"
#include "startup/Entrance.h"
#include "ui/UIEffectManager.h"
#include "ui/UIViewController.h"

static const Registered<RequestView> registered;
static const Entrance<MainToggleTag::ClientRequestToggle> entrance([] { UIViewController::Instance().LoadView<RequestView>(); });

void RequestViewModel::OnViewShowing() {
  if (!Service<RequestService>() || !UserDataService()) return;
  Follow<&RequestService::RequestListChanged>(*Service<RequestService>().Get(), [this] {
    request_ = Service<RequestService>()->EnsureCurrentRequest();
    OnPropertyChanged<&RequestViewModel::Request>();
  });
}

bool RequestViewModel::IsJoined() const { return request_->RequestInfo()->FeePaid; }

RequirementList::Items RequestViewModel::BonusList() const {
  auto bonuses = request_->RequestBonusList();
  std::erase_if(bonuses, [](const auto& bonus) { return bonus->HiddenTag; });
  return RequirementList::Of(bonuses);
}

RequestRewardList::Items RequestViewModel::RewardList() const {
  RequestRewardList::Items rows;
  for (const auto& star : Service<RequestService>()->GetRequestStarList())
    rows.push_back(std::make_shared<RequestRewardElementViewModel>(star));
  std::erase_if(rows, [](const auto& row) { return row->RewardInfoList.empty(); });
  return rows;
}

void RequestViewModel::OnStyleLookClicked() {
  const auto request = request_;
  if (!request || isLeaving_) return;
  SoundManager::Instance()->Play(SoundTag::NormalButton, true);
  if (!Service<RequestService>()->PayFee(*request)) return;
  isLeaving_ = true;
  UIEffectManager::Instance()->Transition(false, false, Weakly(this, [this] { OpenDressup(); }), true);
}

void RequestViewModel::OpenDressup() {
  isLeaving_ = false;
  UIViewController::Instance().LoadView<DressupView>(
      [this](auto&, auto& dressup) { dressup.Init(std::make_shared<RequestDressup>(request_)); });
}

void RequestView::FinishInit() {
  // Kept while it is shown: its first record is news that brings a new one.
  Follow<&RequestViewModel::Request>([this](std::shared_ptr<Tovani::KIV::DB::Request> request) {
    if (!request) return;
    if (std::exchange(customer_, request->RequestId) != request->RequestId) ToggleExtensions::Set(*RequestPage, true, false);
    ShowRequest(*request);
  });
  OnTap<&RequestView::BtnStyle>([this] { ViewModel().OnStyleLookClicked(); });
  for (const auto& page : {RequestPage, BonusPage, RestrictionPage, PrizePage})
    page->Changed.Connect(this, [](bool isOn) { if (isOn) SoundManager::Instance()->Play(SoundTag::PageButton, true); });
}

void RequestView::ShowRequest(const Tovani::KIV::DB::Request& request) {
  const RequestViewModel& model = ViewModel();
  CustomBinding<Image>::OnValueChanged(*RequestImage, request.FashionPath(), [this] { ImageExtensions::KeepWidth(*RequestImage); });
  CustomBinding<Image>::OnValueChanged(*AvatarImage, request.MoodboardIconPath(), nullptr);
  RequestTitle->SetText(request.Title());
  RequestDescription->SetText(request.Description());
  RequirementList->ShowItems(RequirementList::Of(request.RequestRequirementList()));
  BonusList->ShowItems(model.BonusList());
  RestrictionList->ShowItems(RequirementList::Of(request.RequestRestrictionList()));
  NoRestrictionText->Owner().SetActive(request.RequestRestrictionList().empty());
  RequestRewardList->ShowItems(model.RewardList());
  ReqTicketContainer->SetActive(!model.IsJoined());
  ReqTicket->SetText(ToText(request.ReqTicket));
  BtnStyle->SetLabel(model.IsJoined() ? GlobalNamingText()->Join() : GlobalNamingText()->RedoPractice());
}
