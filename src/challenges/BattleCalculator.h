#pragma once
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

class RequirementElementViewModel;

// Counts before the player's eyes what one kind of her things is worth, bonus by bonus.
class BattleCalculator : public Component {
 public:
  static constexpr float CountSeconds = 1;

  Ref<Text> Title, Score;
  Ref<Object> BonusTag;
  Ref<Image> BonusIcon, BonusColor;
  Ref<Text> BonusText;
  struct Fields : FieldList<&BattleCalculator::Title, &BattleCalculator::Score, &BattleCalculator::BonusTag, &BattleCalculator::BonusIcon,
                            &BattleCalculator::BonusColor, &BattleCalculator::BonusText> {};

  void Begin(const std::string& title, int score);
  void ShowBonus(const RequirementElementViewModel& bonus, int score);
  void CountTo(int score) const;
};

// An amount on its way to another one.
void CountTo(const Ref<Text>& text, int amount, float seconds);
