#include "inbox/PollPopupView.h"

#include "core/extensions/StringExtensions.h"
#include "data/AppDataService.h"
#include "data/db/Deal.h"
#include "data/db/DealTheme.h"
#include "engine/loop/MainThread.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LayoutType.h"
#include "events/stash/StylishStashService.h"
#include "inbox/InBoxText.h"
#include "inbox/PolljoyService.h"
#include "platform/Address.h"
#include "player/UserDataService.h"
#include "rewards/PayOut.h"
#include "rewards/RewardManager.h"
#include "shell/BuildManager.h"
#include "shell/ServiceManager.h"
#include "shop/DealService.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<PollPopupView> registered;
static const Sample<PollPopupView> sample([](auto& popup) {
  const auto message = std::make_shared<InBoxObject>();
  message->Poll = std::make_shared<InBoxPoll>();
  message->Poll->PollText = "tag:PollMoodBoard";
  for (const int theme : {3, 5, 15}) message->Poll->ChoiceImageUrl.push_back(Format("Images/2x/DealTheme/{0}.etc2.pvr", theme));
  message->Poll->SubmitButtonText = "tag:PollMoodBoardSend";
  popup.ViewModel().Init(message);
  popup.ViewModel().OnSelect(1, "5.etc2.pvr");
});

namespace {

std::string CodeOf(const InBoxPoll& poll) { return std::string(Trimmed(StringExtensions::ToLower(poll.VirtualCurrency))); }

// The number after it, as in "cc_12".
std::optional<int> NumberAfter(std::string_view mark, const std::string& code) {
  const std::size_t at = code.find(mark);
  return at == code.npos ? std::nullopt : ParseInt(code.substr(at + mark.size()));
}

// Whoever wrote the poll may have mistaken the product.
bool IsThere(const RewardData& reward) {
  return reward.RewardType != RewardType::Product || Service<AppDataService>()->GetProdcutByProdcutId(reward.ContentId);
}

// That it gives, if it gives one.
std::shared_ptr<Tovani::KIV::DB::Deal> DealOf(const InBoxPoll& poll) {
  return CodeOf(poll) == "deal" ? Service<AppDataService>()->GetDeal(poll.VirtualAmount) : nullptr;
}

// What her sewing box has no room for goes into her purse.
void SaveGems(int gems) {
  const auto box = Service<StylishStashService>().Get();
  const int saved = box && box->IsThere() ? box->AddStashGem(gems) : 0;
  if (saved < gems) PayOut(TransactionPlace::POLL, {{RewardType::Gem, gems - saved}});
}

}  // namespace

void PollPopupViewModel::Init(std::shared_ptr<::InBoxObject> inBoxObject) {
  InBoxObject = std::move(inBoxObject);
  const InBoxPoll& poll = Poll();
  if (poll.Type == "T") return;
  if (poll.ChoiceImageUrl.size() > 1) PollType = ::PollType::Image;
  else if (poll.Choices.size() > 1) PollType = ::PollType::Text;
  else if (PolljoyService::IsGift(poll)) PollType = ::PollType::Reward, OnSelect(0, ToText(poll.VirtualAmount));
  else LogWarning("Poll type error");
}

std::optional<RewardData> PollPopupViewModel::RewardOf(const InBoxPoll& poll) {
  const std::string code = CodeOf(poll);
  const int amount = poll.VirtualAmount;
  if (code == "coin") return RewardData{RewardType::Coin, amount};
  if (code == "gem") return RewardData{RewardType::Gem, amount};
  if (code == "ticket") return RewardData{RewardType::Ticket, amount};
  if (code == "prod") return RewardData{RewardType::Product, 1, amount};
  if (code == "cc") return RewardData{RewardType::CollectionCard, amount};
  if (const auto collection = NumberAfter("cc_", code)) return RewardData{RewardType::CollectionCard, amount, *collection};
  if (const auto tier = NumberAfter("spin_", code)) return RewardData{RewardType::SpinWheel, 1, *tier};
  return std::nullopt;
}

void PollPopupViewModel::OnSelect(int index, std::string text) {
  selectedIndex_ = index;
  selectedText_ = std::move(text);
  OnPropertyChanged<&PollPopupViewModel::CanConfirm>();
}

void PollPopupViewModel::OnBtnClicked() {
  if (!CanConfirm()) return;
  UserDataService()->RemoveInBoxObject(*InBoxObject);  // in the same update as the reward
  MainThread::Post([token = Poll().PollToken, answer = selectedText_] {  // when the record has it: nobody is asked twice, or for nothing
    Service<PolljoyService>()->SendPollResponse(token, answer);
  });
  RewardPoll();
  const std::size_t chosen = std::size_t(selectedIndex_);
  if (chosen < Poll().ChoiceUrl.size() && Poll().ChoiceUrl[chosen].starts_with("http")) OpenAddress(Poll().ChoiceUrl[chosen]);
  OnCloseClicked();
}

void PollPopupViewModel::RewardPoll() {
  if (const auto reward = RewardOf(Poll()); reward && IsThere(*reward)) return PayOut(TransactionPlace::POLL, {*reward});
  if (const auto deal = DealOf(Poll())) return DealService::Give(*deal);
  if (CodeOf(Poll()) == "ss_gem") return SaveGems(Poll().VirtualAmount);
  if (CodeOf(Poll()) == "rateus" && selectedText_ == Poll().VirtualRewardAnswer) OpenAddress(BuildManager::Info().StorePage);
  if (CodeOf(Poll()).find("af") == std::string::npos) return;
  Player().SetIsAdsFree(Poll().VirtualAmount != 2);
  Player().Save(false);
}

void PollPopupViewModel::OnCloseClicked() { UIViewController::Instance().CloseView(this); }

void PollPopupView::FinishInit() {
  PollPopupViewModel& model = ViewModel();
  const InBoxPoll& poll = model.Poll();
  Title->SetText(InBoxText(poll.PollText));
  const std::string& caption = model.PollType == PollType::Reward && !poll.Choices.empty() ? poll.Choices[0] : poll.SubmitButtonText;
  if (!caption.empty()) ConfirmBtn->SetLabel(InBoxText(caption));
  OnTap<&PollPopupView::ConfirmBtn>([&model] { model.OnBtnClicked(); });
  OnTap<&PollPopupView::CloseBtn>([&model] { model.OnCloseClicked(); });
  OnChange<&PollPopupView::OpenEndInput>([&model](const std::string& text) { model.OnSelect(0, std::string(Trimmed(text))); });
  OpenEndInput->Owner().SetActive(model.PollType == PollType::OpenEnd);
  ChoiceImages->SetActive(model.PollType == PollType::Image);
  ChoiceTexts->SetActive(model.PollType == PollType::Text);
  Reward->SetActive(model.PollType == PollType::Reward);
  if (model.PollType == PollType::Image)
    for (const std::string& path : poll.ChoiceImageUrl) AddChoice(*ChoiceImage, *ChoiceImages, "", path);
  if (model.PollType == PollType::Text)
    for (const std::string& text : poll.Choices) AddChoice(*ChoiceText, *ChoiceTexts, text, "");
  Follow<&PollPopupViewModel::CanConfirm>([this] { ShowChoice(); });
  ShowReward(poll);
}

void PollPopupView::ShowReward(const InBoxPoll& poll) {
  const auto reward = CodeOf(poll) == "ss_gem" ? RewardData{RewardType::Gem, poll.VirtualAmount} : PollPopupViewModel::RewardOf(poll);
  if (reward) return RewardManager::SetRewardImage(*reward, RewardImage, RewardAmountText);
  const auto deal = DealOf(poll);
  if (!deal) return Reward->SetActive(false);
  CustomBinding<Image>::OnValueChanged(*RewardImage, deal->DealTheme()->IconImagePath(), {});
  RewardAmountText->SetText(deal->DealTheme()->Title());
  Reward->Get<LayoutElement>()->PreferredWidth = 560;
}

// A picture answers with the name of its file, and a text as it was sent, whatever the player's language.
void PollPopupView::AddChoice(const SelectButton& pattern, Object& parent, const std::string& text, const std::string& image) {
  Object& copy = pattern.Owner().CopyTo(parent);
  copy.SetActive(true);
  const std::string answer = image.empty() ? text : image.substr(image.rfind('/') + 1);
  choices_.push_back(copy.Get<SelectButton>());
  const auto choose = [this, answer](SelectButton& chosen) { ViewModel().OnSelect(chosen.Index, answer); };
  choices_.back()->Init(int(choices_.size()) - 1, InBoxText(text), image, choose);
}

void PollPopupView::ShowChoice() {
  const PollPopupViewModel& model = ViewModel();
  ConfirmBtn->SetStyle(model.CanConfirm() ? "primary" : "secondary");
  for (const auto& choice : choices_) choice->Set(choice->Index == model.SelectedIndex());
  ChosenImage->Owner().SetActive(model.PollType == PollType::Image && model.SelectedIndex() >= 0);
  if (ChosenImage->Owner().ActiveSelf())
    RawImageBindAction().OnValueChanged(*ChosenImage, model.Poll().ChoiceImageUrl[std::size_t(model.SelectedIndex())]);
}
