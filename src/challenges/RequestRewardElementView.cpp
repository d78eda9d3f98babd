#include "challenges/RequestRewardElementView.h"

#include "challenges/RequestService.h"
#include "data/db/RequestReward.h"
#include "events/wheel/SpinWheelRewardInfoView.h"
#include "rewards/RewardManager.h"
#include "shell/ServiceManager.h"
#include "ui/UIViewController.h"

static const Registered<RequestRewardInfoElementView> registeredInfo;
static const Registered<RequestRewardInfoList> registeredInfoList;
static const Registered<RequestRewardElementView> registered;
static const Registered<RequestRewardList> registeredList;

// A spin is worth what its wheel holds.
void RequestRewardInfoElementView::ShowItem() {
  const RewardData& reward = ViewModel().Data;
  RewardManager::SetRewardImage(reward, Icon, Value);
  const auto wheels = Service<SpinWheelService>().Get();
  const bool isWheel = reward.RewardType == RewardType::SpinWheel && wheels && !wheels->ContentsOf(reward.ContentId).empty();
  BtnSpinWheelInfo->Owner().SetActive(isWheel);
  OnTap<&RequestRewardInfoElementView::BtnSpinWheelInfo>([tier = reward.ContentId] {
    UIViewController::Instance().LoadView<SpinWheelRewardInfoView>([tier](auto&, auto& list) { list.Init(tier); });
  });
}

RequestRewardElementViewModel::RequestRewardElementViewModel(std::shared_ptr<Tovani::KIV::DB::RequestStar> star) : Star(std::move(star)) {
  for (const auto& reward : Service<RequestService>()->GetRequestRewardListByRequestStarId(Star->RequestStarId))
    RewardInfoList.push_back(std::make_shared<RewardElementViewModel>(reward->Data()));
}

void RequestRewardElementView::ShowItem() {
  StarList->OnShow(ViewModel().Star->Star);
  RequestRewardInfoList->ShowItems(ViewModel().RewardInfoList);
}
