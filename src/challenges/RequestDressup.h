#pragma once
#include "data/db/Request.h"
#include "dressup/IDressupContext.h"

// She is a customer now, and dressed as that one wishes.
class RequestDressup : public IDressupContext {
 public:
  explicit RequestDressup(std::shared_ptr<Tovani::KIV::DB::Request> request) : request_(std::move(request)) {}

  std::string Key() const override;
  std::string FashionPath() const override { return request_->FashionPath(); }
  std::string ShortDescription() const override { return request_->ShortDescription(); }
  int OptionalZoomLevel() const override { return request_->OptionalZoomLevel; }
  std::shared_ptr<Tovani::KIV::DB::Request> Request() const override { return request_; }
  std::vector<int> FirstOutfit(std::vector<int> kept) const override;
  bool IsPhotographedInOwnClothes() const override { return false; }  // the customer's are not the player's

  void CountRequirements(DressupViewModel& dressup, Counted counted) override;
  void OpenReview(DressupViewModel& dressup) override;
  void Submit(DressupViewModel& dressup, const std::shared_ptr<Texture>& photo) override;
  void OnClosed(const std::vector<int>& outfit) override;

 private:
  void HandOver(DressupViewModel& dressup);

  std::shared_ptr<Tovani::KIV::DB::Request> request_;
  bool isHandedOver_ = false;
};
