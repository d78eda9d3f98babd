#include "challenges/BattleCalculator.h"

#include "challenges/RequirementElementView.h"
#include "core/extensions/TextHelpers.h"
#include "data/GlobalNamingText.h"
#include "engine/loop/Tween.h"

static const Registered<BattleCalculator> registered;

void CountTo(const Ref<Text>& text, int amount, float seconds) {
  const int now = TextHelpers::GetApproximateValueFromFormattedCurrency(text->Value);
  const auto show = [text](int shown) { text->SetText(TextHelpers::GetCurrencyFormat(shown)); };
  Tween::To(text.Get(), [now] { return now; }, show, amount, seconds);
}

void BattleCalculator::CountTo(int score) const { ::CountTo(Score, score, CountSeconds); }

void BattleCalculator::Begin(const std::string& title, int score) {
  Title->SetText(title);
  Score->SetText("0");
  BonusTag->SetActive(false);
  CountTo(score);
}

void BattleCalculator::ShowBonus(const RequirementElementViewModel& bonus, int score) {
  BonusTag->SetActive(false);  // each one comes in anew
  BonusTag->SetActive(true);
  BonusTag->Get<Image>()->SetStyle(score > 0 ? "green flag" : "cell");
  BonusText->SetStyle(score > 0 ? "flag" : "caption");
  BonusText->SetText(Format("{0} +{1}", GlobalNamingText::InUse()->Bonus(), score));
  BonusColor->Owner().SetActive(bonus.Color.has_value());
  if (bonus.Color) BonusColor->Color = *bonus.Color;
  BonusIcon->Owner().SetActive(!bonus.IconPath.empty());
  CustomBinding<Image>::OnValueChanged(*BonusIcon, bonus.IconPath, nullptr);
}
