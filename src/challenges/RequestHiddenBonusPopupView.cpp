#include "challenges/RequestHiddenBonusPopupView.h"

#include "base/Needed.h"
#include "challenges/RequestService.h"
#include "data/db/RequestRequirement.h"
#include "shell/ServiceManager.h"
#include "ui/After.h"
#include "ui/Sample.h"

static const Registered<RequestHiddenBonusPopupView> registered;
static const Sample<RequestHiddenBonusPopupView> sample([](auto& popup) {
  popup.ViewModel().Init(*Service<RequestService>()->GetRequestBonusListByRequestId(1).back());
});

namespace {
constexpr float Stays = 2.5f;  // seconds
}

std::string RequestHiddenBonusPopupViewModel::TagName() const {
  for (const FilterTag tag : {FilterTag::Color, FilterTag::Feature})
    for (const auto& wish : *Bonus->FilterList)
      if (wish->Tag == tag) return wish->DisplayName;
  return "";
}

void RequestHiddenBonusPopupView::FinishInit() {
  OnTap<&RequestHiddenBonusPopupView::CloseBtn>([this] { Leave(); });
  After(this, Stays, [this] { Leave(); });
  const RequirementElementViewModel& bonus = Needed(ViewModel().Bonus);
  Title->SetText(bonus.Description);
  Follow<&RequestHiddenBonusPopupViewModel::TagName>(Message);
  ImageIcon->Owner().SetActive(!bonus.IconPath.empty());
  ColorIcon->Owner().SetActive(bonus.Color.has_value());
  if (bonus.Color) ColorIcon->Color = *bonus.Color;
  CustomBinding<Image>::OnValueChanged(*ImageIcon, bonus.IconPath, nullptr);
}
