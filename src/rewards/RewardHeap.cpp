#include "rewards/RewardHeap.h"

#include <map>
#include <string_view>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "rewards/RewardManager.h"
#include "ui/AtlasManager.h"

namespace {

// By the smallest amount of each.
const std::map<RewardType, std::map<int, std::string_view>> Heaps = {
    {RewardType::Coin, {{1, "coins"}, {1001, "coins_detail"}, {10001, "coins_heap"}}},
    {RewardType::Ticket, {{1, "tickets"}, {4, "tickets_detail"}, {21, "tickets_heap"}}},
    {RewardType::Gem, {{1, "gems"}, {101, "gems_detail"}, {501, "gems_heap_1"}, {1201, "gems_heap_2"}, {2501, "gems_heap_3"},
                       {6501, "gems_heap_4"}}}};

}  // namespace

void ShowRewardHeap(const RewardData& reward, const Ref<Image>& image, const Ref<Text>& label) {
  RewardManager::SetRewardImage(reward, image, label);
  const auto heaps = Heaps.find(reward.RewardType);
  if (heaps == Heaps.end() || reward.Amount < 1) return;
  image->SetSprite(AtlasManager::Instance()->MainUIAtlas->GetSprite(std::prev(heaps->second.upper_bound(reward.Amount))->second));
}
