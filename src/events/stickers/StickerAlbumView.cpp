#include "events/stickers/StickerAlbumView.h"

#include <algorithm>

#include "base/Needed.h"
#include "core/extensions/StringExtensions.h"
#include "data/GlobalNamingText.h"
#include "engine/ui/LayoutType.h"
#include "events/stickers/SampleStickers.h"
#include "shell/ServiceManager.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static StickersService& Book() { return Needed(Service<StickersService>().Get()); }

static const Registered<StickerAlbumView> registered;
static const Sample<StickerAlbumView> sample([](auto& view) {
  SampleStickers::Fill();
  view.ViewModel().AlbumData = Book().AlbumOf(2);
});

int StickerAlbumViewModel::Place() const {
  const auto& albums = Book().Tables().StickerAlbum;
  return int(std::ranges::find(albums, AlbumData) - albums.begin());
}

std::string StickerAlbumViewModel::InAlbumText() const {
  return Format(GlobalNamingText()->SetOf(), Place() + 1, Book().Tables().StickerAlbum.size());
}

// A full album that wasn't paid yet is paid now.
void StickerAlbumViewModel::SetupAlbum(const std::shared_ptr<Tovani::KIV::DB::StickerAlbum>& album) {
  AlbumData = album;
  isCompleted_ = Book().CheckGiveAlbumReward(Needed(album).StickerAlbumId);
  stickers_.clear();
  for (const auto& sticker : Book().StickersOf(album->StickerAlbumId))
    stickers_.push_back(std::make_shared<StickerElementViewModel>(sticker));
  OnPropertyChanged<&StickerAlbumViewModel::StickerElementList>();
}

bool StickerAlbumViewModel::CanTurn(int pages) const {
  const int target = Place() + pages;
  return target >= 0 && target < int(Book().Tables().StickerAlbum.size());
}
void StickerAlbumViewModel::Turn(int pages) {
  if (CanTurn(pages)) SetupAlbum(Book().Tables().StickerAlbum[std::size_t(Place() + pages)]);
}
void StickerAlbumViewModel::OnPressBackButton() { UIViewController::Instance().CloseView(this); }

void StickerAlbumView::FinishInit() {
  OnTap<&StickerAlbumView::BackButton>([this] { ViewModel().OnPressBackButton(); });
  OnTap<&StickerAlbumView::LeftButton>([this] { ViewModel().OnPressLeftButton(); });
  OnTap<&StickerAlbumView::RightButton>([this] { ViewModel().OnPressRightButton(); });
  SeasonTitleText->SetText(StringExtensions::ToUpper(Book().CurrentStickersSeasonData()->LocaleTitle()));
  Follow<&StickerAlbumViewModel::StickerElementList>(StickerList);
  Follow<&StickerAlbumViewModel::StickerElementList>([this] { ShowAlbum(); });
}

void StickerAlbumView::ShowAlbum() {
  const Tovani::KIV::DB::StickerAlbum& album = *ViewModel().AlbumData;
  TitleText->SetText(StringExtensions::ToUpper(album.LocaleTitle()));
  InAlbumText->SetText(ViewModel().InAlbumText());
  CustomBinding<RawImage>::OnValueChanged(*BannerImage, album.Image(), {});
  BorderImage->Color = TitleText->UnderlayColor = album.Color();
  RewardParent->ShowPrice(Book().AlbumRewards(album.StickerAlbumId));
  RewardParent->Owner().SetActive(!ViewModel().IsCompleted()), CompletedParent->SetActive(ViewModel().IsCompleted());
  OnItsWay->SetActive(ViewModel().StickerElementList().empty());
  LeftButton->Interactable = ViewModel().CanTurn(-1), RightButton->Interactable = ViewModel().CanTurn(1);
}
