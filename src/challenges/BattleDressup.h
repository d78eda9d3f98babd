#pragma once
#include "data/db/Battle.h"
#include "dressup/IDressupContext.h"

// She is dressed for a battle.
class BattleDressup : public IDressupContext {
 public:
  explicit BattleDressup(std::shared_ptr<Tovani::KIV::DB::Battle> battle) : battle_(std::move(battle)) {}

  std::string Key() const override;
  std::string FashionPath() const override { return battle_->FashionPath(); }
  std::string ShortDescription() const override { return battle_->ShortDescription(); }
  int OptionalZoomLevel() const override { return battle_->OptionalZoomLevel; }

  void CountRequirements(DressupViewModel& dressup, Counted counted) override;
  void OpenReview(DressupViewModel& dressup) override;
  void Submit(DressupViewModel& dressup, const std::shared_ptr<Texture>& photo) override;

 private:
  std::shared_ptr<Tovani::KIV::DB::Battle> battle_;
};
