#include "events/collections/CollectionsInfoView.h"

#include "base/Needed.h"
#include "engine/ui/LayoutType.h"
#include "events/collections/SampleCollections.h"
#include "rewards/RewardManager.h"
#include "shell/ServiceManager.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

namespace Pellida::CollectionsEvent {

static const Registered<CollectionsInfoView> registered;
static const Sample<CollectionsInfoView> sample([](auto&) { SampleCollections::Fill(); });

static void ShowLine(const CollectionBingo* line, const Ref<Image>& icon, const Ref<Text>& text) {
  if (line) RewardManager::SetRewardImage({line->RewardTypeEnum(), line->Value}, icon, text);
}

void CollectionsInfoView::FinishInit() {
  OnTap<&CollectionsInfoView::closeBtn>([this] { UIViewController::Instance().CloseView(&ViewModel()); });
  const auto& collections = Needed(Service<CollectionsService>().Get());
  ShowLine(collections.GetBingoData(1, 0), rowIcon, rowText);
  ShowLine(collections.GetBingoData(0, 1), columnIcon, columnText);
}

}  // namespace Pellida::CollectionsEvent
