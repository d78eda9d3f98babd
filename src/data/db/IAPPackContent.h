#pragma once
#include "data/sqlite/Row.h"
#include "rewards/RewardData.h"

namespace Tovani::KIV::DB {

// Something that is in one layer of a store pack.
class IAPPackContent : public SQLite::Row<IAPPackContent> {
 public:
  int IAPPackContentId = 0;
  int IAPPackId = 0;
  int Layer = 0;
  int Order = 0;
  int RewardTypeId = 0;  // a ::RewardType
  int RewardContentId = 0;
  int RewardAmount = 0;
  std::optional<std::string> Sku;  // of the layer
  struct Fields : FieldList<&IAPPackContent::IAPPackContentId, &IAPPackContent::IAPPackId, &IAPPackContent::Layer,
                            &IAPPackContent::Order, &IAPPackContent::RewardTypeId, &IAPPackContent::RewardContentId,
                            &IAPPackContent::RewardAmount, &IAPPackContent::Sku> {};

  ::RewardType RewardTypeEnum() const { return ::RewardType(RewardTypeId); }
  ::RewardData RewardData() const { return ::RewardData::CreateData(RewardTypeEnum(), RewardAmount, RewardContentId); }
  static std::string_view ImageRelativePath() { return "Images/2x/IAPPack/"; }
  std::string Image() const;  // below the content root, one for each layer
};

}  // namespace Tovani::KIV::DB
