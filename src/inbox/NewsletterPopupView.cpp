#include "inbox/NewsletterPopupView.h"

#include "base/Needed.h"
#include "data/GlobalNamingText.h"
#include "engine/ui/LayoutType.h"
#include "inbox/InBoxText.h"
#include "player/UserDataService.h"
#include "rewards/Money.h"
#include "rewards/PayOut.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<NewsletterPopupView> registered;
static const Sample<NewsletterPopupView> sample([](auto& popup) {
  const auto letter = std::make_shared<InBoxObject>();
  letter->Title = "A Note under the Door";
  letter->FullDescription =
      "Three challenges! The seamstresses have a bet on you, and I've joined in. Here's something for the next dress.";
  letter->RewardCoin = 1000, letter->RewardGem = 20, letter->RewardTicket = 3;
  popup.ViewModel().Init(letter);
});

std::vector<RewardData> NewsletterPopupViewModel::Rewards() const {
  std::vector<RewardData> rewards = Money(InBoxObject->RewardCoin, InBoxObject->RewardGem, InBoxObject->RewardTicket);
  if (const int product = InBoxObject->RewardProduct; product > 0) rewards.push_back({RewardType::Product, 1, product});
  return rewards;
}

std::string NewsletterPopupViewModel::ButtonText() const {
  if (!InBoxObject->ButtonText.empty()) return InBoxText(InBoxObject->ButtonText);
  return Rewards().empty() ? GlobalNamingText()->Okay() : GlobalNamingText()->Collect();
}

void NewsletterPopupViewModel::OnBtnClicked() {
  if (!std::exchange(InBoxObject->IsRewarded, true)) PayOut(TransactionPlace::Newsletter, Rewards());
  InBoxObject->IsRead = true;
  UserDataService()->UpdateInBoxObject(InBoxObject);
  OnCloseBtnClicked();
}

void NewsletterPopupViewModel::OnCloseBtnClicked() { UIViewController::Instance().CloseView(this); }

void NewsletterPopupView::FinishInit() {
  NewsletterPopupViewModel& model = ViewModel();
  const InBoxObject& letter = Needed(model.InBoxObject);
  OnTap<&NewsletterPopupView::Btn>([&model] { model.OnBtnClicked(); });
  OnTap<&NewsletterPopupView::CloseBtn>([&model] { model.OnCloseBtnClicked(); });
  Title->SetText(InBoxText(letter.Title));
  const bool hasOneLine = letter.FullDescription.empty();  // as with a present
  Msg->SetText(InBoxText(hasOneLine ? letter.ShortDescription : letter.FullDescription));
  Btn->SetLabel(model.ButtonText());
  Btn->Owner().SetActive(!letter.IsRewarded);
  RawImageBindAction().OnValueChanged(*Image, letter.DescriptionImage);
  Image->Owner().SetActive(!letter.DescriptionImage.empty());
  RewardElementListAdapter::Items cells;
  for (const RewardData& reward : model.Rewards()) cells.push_back(std::make_shared<RewardElementViewModel>(reward));
  RewardElementListAdapter->ShowItems(cells);
  RewardElementListAdapter->Owner().SetActive(!cells.empty());
}
