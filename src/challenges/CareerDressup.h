#pragma once
#include "data/db/Career.h"
#include "dressup/IDressupContext.h"

// She is dressed for a stage of the career.
class CareerDressup : public IDressupContext {
 public:
  explicit CareerDressup(std::shared_ptr<Tovani::KIV::DB::Career> career) : career_(std::move(career)) {}
  ~CareerDressup() override;

  std::string Key() const override;
  std::string FashionPath() const override { return career_->FashionPath(); }
  std::string ShortDescription() const override { return career_->ShortDescription(); }
  int OptionalZoomLevel() const override { return career_->OptionalZoomLevel; }
  std::shared_ptr<Tovani::KIV::DB::Career> Career() const override { return career_; }
  bool IsPhotographedInOwnClothes() const override;

  void CountRequirements(DressupViewModel& dressup, Counted counted) override;
  void OpenReview(DressupViewModel& dressup) override;
  void Submit(DressupViewModel& dressup, const std::shared_ptr<Texture>& photo) override;

 private:
  std::shared_ptr<Tovani::KIV::DB::Career> career_;
};
