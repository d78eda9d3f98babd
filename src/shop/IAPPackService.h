#pragma once
#include <memory>

#include "base/DateTime.h"
#include "base/Fields.h"
#include "core/NotifyProperty.h"

namespace Tovani::KIV::DB { class IAPPack; }

// The pack that the player is offered now.
struct UserIAPPackObject {
  int IAPPackId = 0;
  DateTime EndDate;
  bool IsPurchased = false;  // a part of it, or all
  struct Fields : FieldList<&UserIAPPackObject::IAPPackId, &UserIAPPackObject::EndDate, &UserIAPPackObject::IsPurchased> {};

  std::shared_ptr<Tovani::KIV::DB::IAPPack> IAPPack;  // its row
  TimeSpan TimeLeft() const;                          // below zero once it is over
};

// Offers one pack at a time, for some hours. Buying any part of it ends the offer. New ones come on some days only.
class IAPPackService : public NotifyPropertyBase {
 public:
  using Pack = std::shared_ptr<::UserIAPPackObject>;

  void Refresh(bool forceRenew = false);  // keeps the pack that runs, or finds another at random
  const Pack& UserIAPPackObject() const { return pack_; }  // none while its pictures are on their way
  bool IsEnable() const;  // from level 2 on
  bool CanShow() const { return pack_ && IsEnable() && !pack_->IsPurchased && pack_->TimeLeft().ticks >= 0; }

  // What was bought: a layer of a pack, or all of it for 0, whether or not it is still on offer.
  void BuyPack(int packId, int layer);

 private:
  static Pack GetUserData();
  static Pack CreateRandomIAPPack();
  void TryEnableFeature(Pack pack);
  void Save() const;

  Pack pack_;
};
