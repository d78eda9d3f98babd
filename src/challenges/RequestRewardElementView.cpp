#include "challenges/RequestRewardElementView.h"

#include "challenges/RequestService.h"
#include "data/db/RequestReward.h"
#include "rewards/RewardManager.h"
#include "shell/ServiceManager.h"

static const Registered<RequestRewardInfoElementView> registeredInfo;
static const Registered<RequestRewardInfoList> registeredInfoList;
static const Registered<RequestRewardElementView> registered;
static const Registered<RequestRewardList> registeredList;

void RequestRewardInfoElementView::ShowItem() { RewardManager::SetRewardImage(ViewModel().Data, Icon, Value); }

RequestRewardElementViewModel::RequestRewardElementViewModel(std::shared_ptr<Tovani::KIV::DB::RequestStar> star) : Star(std::move(star)) {
  for (const auto& reward : Service<RequestService>()->GetRequestRewardListByRequestStarId(Star->RequestStarId))
    RewardInfoList.push_back(std::make_shared<RewardElementViewModel>(reward->Data()));
}

void RequestRewardElementView::ShowItem() {
  StarList->OnShow(ViewModel().Star->Star);
  RequestRewardInfoList->ShowItems(ViewModel().RewardInfoList);
}
