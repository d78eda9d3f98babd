#pragma once
#include "base/Parse.h"
#include "challenges/RequirementElementView.h"
#include "data/db/Contest.h"
#include "dressup/IDressupContext.h"

// She is dressed for a contest. What the player spends meanwhile counts for the entry.
class ContestDressup : public IDressupContext {
 public:
  using Contest = std::shared_ptr<Tovani::KIV::DB::Contest>;
  explicit ContestDressup(Contest contest);
  ~ContestDressup() override;

  // What the contest asks for, or that it asks for nothing. With a look it is checked.
  using Requirements = std::vector<std::shared_ptr<Tovani::KIV::DB::ContestRequirement>>;
  static RequirementList::Items RowsOf(const Requirements& requirements, const std::optional<RequirementElementViewModel::Look>& look = {});

  std::string Key() const override;
  std::string FashionPath() const override { return contest_->FashionPath(); }
  std::string ShortDescription() const override { return contest_->ShortDescription.value_or(""); }
  int OptionalZoomLevel() const override { return contest_->OptionalZoomLevel; }
  bool IsZoomLocked() const override { return OptionalZoomLevel() > 0; }
  int OptionalRotateAngle() const override { return ParseInt(contest_->OptionalRotateAngle.value_or("")).value_or(0); }
  int TargetDealThemeId() const override;
  EventParameters Parameters() const override;
  std::vector<int> FirstOutfit(std::vector<int> kept) const override;

  void CountRequirements(DressupViewModel& dressup, Counted counted) override;
  void OpenReview(DressupViewModel& dressup) override;
  void Submit(DressupViewModel& dressup, const std::shared_ptr<Texture>& photo) override;
  void OnOpened(DressupViewModel& dressup) override;
  void OnClosed(const std::vector<int>& outfit) override;

 private:
  Contest contest_;
};
