#include "challenges/CareerImagePpopupView.h"

#include "base/Needed.h"
#include "challenges/CareerService.h"
#include "data/AppDataService.h"
#include "data/GlobalNamingText.h"
#include "data/db/Career.h"
#include "player/ProfileScreens.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"
#include "shell/SoundTag.h"
#include "shell/TimeManager.h"
#include "shop/ProductPreviewView.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<CareerImagePpopupView> registered;
static const Sample<CareerImagePpopupView> sample([](auto& popup) {
  popup.ViewModel().Init(std::make_shared<CareerInfo>(CareerInfo{.CareerId = 3, .Score = 75, .Status = CareerStatus::COMPLETED,
                                                                      .ImagePath = "Images/2x/Career/moodboard/icon/3.etc2.pvr"}));
});
static const bool opensFromProfile = (ProfileScreens::CareerLook = [](const auto& info) {
  UIViewController::Instance().LoadView<CareerImagePpopupView>([&](auto&, auto& popup) { popup.Init(info); });
}, true);

namespace {

auto CareerOf(const CareerInfo& info) { return Service<CareerService>()->GetCareer(info.CareerId); }

void ShowHerIn(const CareerInfo& info) {
  const auto career = CareerOf(info);
  if (!career) return;
  const auto look = Service<AppDataService>()->GetProductsByProductId(info.WearIdList);
  UIViewController::Instance().LoadView<ProductPreviewView>(
      [&](auto&, auto& preview) { preview.Init(career->OptionalZoomLevel, career->FashionPath(), look, true, nullptr); });
}

}  // namespace

std::string CareerImagePpopupViewModel::ContestName() const {
  const auto career = CareerOf(*Info);
  return career ? career->Title() : "";
}

std::string CareerImagePpopupViewModel::Score() const {
  const auto texts = GlobalNamingText();
  if (Info->Status == CareerStatus::COMPLETED) return Format("{0} {1}", texts->Rank(), Info->GetRank());
  if (Info->Status != CareerStatus::SUBMITED) return "";
  return Info->ResultDate > TimeManager::Instance()->CurrentTime() ? texts->ResultComingSoon() : texts->CareerResultMsg();
}

bool CareerImagePpopupViewModel::EnableViewBtn() const {
  return std::ranges::all_of(Info->WearIdList, [](int id) { return Service<AppDataService>()->GetProdcutByProdcutId(id) != nullptr; });
}

void CareerImagePpopupViewModel::OnBtnClicked() {
  SoundManager::Instance()->Play(SoundTag::NormalButton, true);
  OnClosed += [info = Info] { ShowHerIn(*info); };
  UIViewController::Instance().CloseView(this, true);
}

void CareerImagePpopupView::FinishInit() {
  OnTap<&CareerImagePpopupView::CloseBtn>([this] {
    SoundManager::Instance()->Play(SoundTag::NormalButton, true);
    UIViewController::Instance().CloseView(&ViewModel(), true);
  });
  CustomBinding<::Image>::OnValueChanged(*Image, Needed(ViewModel().Info).ImagePath, nullptr);
  Follow<&CareerImagePpopupViewModel::ContestName>(ContestName);
  Follow<&CareerImagePpopupViewModel::Score>(Score);
  Follow<&CareerImagePpopupViewModel::EnableViewBtn>(InteractableOf(Btn));
  OnTap<&CareerImagePpopupView::Btn>([this] { ViewModel().OnBtnClicked(); });
}
