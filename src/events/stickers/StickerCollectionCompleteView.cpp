#include "events/stickers/StickerCollectionCompleteView.h"

#include "base/Needed.h"
#include "core/extensions/StringExtensions.h"
#include "engine/ui/LayoutType.h"
#include "events/stickers/SampleStickers.h"
#include "events/stickers/StickersService.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<StickerCollectionCompleteView> registered;
static const Sample<StickerCollectionCompleteView> sample([](auto& view) {
  SampleStickers::Fill();
  view.ViewModel().Init(Service<StickersService>()->AlbumOf(1), Service<StickersService>()->AlbumRewards(1));
});

namespace { constexpr float PauseBeforeBar = 0.3f; }

void StickerCollectionCompleteViewModel::Init(std::shared_ptr<Tovani::KIV::DB::StickerAlbum> album,
                                              const std::vector<RewardData>& rewards) {
  StickerAlbum = std::move(album);
  for (const RewardData& reward : rewards) AddReward(reward);
}

void StickerCollectionCompleteView::FinishInit() {
  OnTap<&StickerCollectionCompleteView::CollectionBtn>([this] { UIViewController::Instance().CloseView(&ViewModel()); });
  const Tovani::KIV::DB::StickerAlbum& album = Needed(ViewModel().StickerAlbum);
  CustomBinding<RawImage>::OnValueChanged(*AlbumImage, album.Image(), {});
  Title->SetText(StringExtensions::ToUpper(album.LocaleTitle()));
  BorderImage->Color = Particles->Color = album.Color();
  const auto total = std::int64_t(Service<StickersService>()->StickersOf(album.StickerAlbumId).size());
  Slider->AutoRun(0, total, total, Weakly(this, [this] { TickImage->SetActive(true); }), PauseBeforeBar);
  RewardList->ShowItems(ViewModel().RewardElementVMList);
  SoundManager::Instance()->Play(SoundTag::LevelUp, true);
}
