#include "data/AppDataService.h"
#include "data/LocalizationService.h"
#include "data/db/Product.h"
#include "data/localization/Reward.h"
#include "events/stickers/StickerTables.h"
#include "rewards/RewardManager.h"
#include "rewards/Worth.h"
#include "shell/ServiceManager.h"
#include "ui/BindingManager.h"

namespace {

std::shared_ptr<Tovani::KIV::DB::Product> ProductOf(int id) {
  const auto catalogue = Service<AppDataService>().Get();
  const auto product = catalogue ? catalogue->GetProdcutByProdcutId(id) : nullptr;
  if (!product) LogError("There is no product " + ToText(id));
  return product;
}

}  // namespace

std::string RewardManager::GetDisplayName(RewardType rt, int content, bool isPlural) {
  if (rt == RewardType::Product) {
    const auto product = ProductOf(content);
    return product ? product->LocaleName() : "";
  }
  const auto texts = Service<LocalizationService>().Get();
  if (texts)
    for (const auto& row : texts->GetReward())
      if (row->Tag == ToText(rt)) return (isPlural ? row->Name_pl : row->Name).value_or("");
  return "";
}

void RewardManager::SetRewardImage(const RewardData& rd, const Ref<Image>& image, const Ref<Text>& label, std::function<void()> onFinish) {
  using Picture = CustomBinding<Image>;
  if (label) label->Owner().SetActive(IsCountable(rd.RewardType) || rd.IsPack()), label->SetText(ToText(rd.Amount));
  Picture::OnUnRegister(*image);
  if (rd.RewardType == RewardType::Sticker && !rd.IsPack())
    return Picture::OnValueChanged(*image, Tovani::KIV::DB::Sticker{rd.ContentId}.Image(), onFinish);
  if (rd.RewardType != RewardType::Product)
    return Picture::OnValueChanged(*image, GetThumbnailSprite(rd.RewardType, rd.ContentId), onFinish);
  if (const auto product = ProductOf(PieceOf(rd)))
    Picture::OnValueChanged(*image, product->Thumbnail(), onFinish);
}
