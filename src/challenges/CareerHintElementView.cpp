#include "challenges/CareerHintElementView.h"

#include "data/db/Career.h"
#include "player/UserDataService.h"
#include "rewards/Charge.h"
#include "rewards/RewardManager.h"

static const Registered<CareerHintElementView> registered;
static const Registered<CareerHintList> registeredList;

void CareerHintElementViewModel::OnBuyBtnClicked() {
  const RewardData price{RewardManager::GetRewardType(CareerHint->CurrencyTypeEnum()), CareerHint->Cost};
  if (IsUnlocked() || !Charge(TransactionPlace::CareerHint, {price})) return;
  UserDataService()->UpdateUnlockedCareerHintId(CareerHint->CareerId, CareerHint->CareerHintId);
  OnPropertyChanged<&CareerHintElementViewModel::IsUnlocked>();
}

void CareerHintElementView::ShowItem() {
  const auto& hint = *ViewModel().CareerHint;
  Follow<&CareerHintElementViewModel::CurrencyIcon>(CostImage);
  CostText->SetText(ToText(hint.Cost));
  HintText->SetText(hint.HintMessage());
  Follow<&CareerHintElementViewModel::IsUnlocked>([this](bool isUnlocked) {
    UnlockObject->SetActive(!isUnlocked);
    HintText->Owner().SetActive(isUnlocked);
  });
  OnTap<&CareerHintElementView::BuyBtn>([this] { ViewModel().OnBuyBtnClicked(); });
}

CareerHintList::Items CareerHintList::Of(const Tovani::KIV::DB::Career& career) {
  auto hints = career.CareerHintList();
  std::ranges::stable_sort(hints, {}, [](const auto& hint) { return hint->Order; });
  Items rows;
  for (const auto& hint : hints) rows.push_back(std::make_shared<CareerHintElementViewModel>(hint));
  return rows;
}
