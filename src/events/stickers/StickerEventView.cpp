#include "events/stickers/StickerEventView.h"

#include <algorithm>

#include "base/Needed.h"
#include "contest/ContestView.h"
#include "core/extensions/StringExtensions.h"
#include "engine/ui/LayoutType.h"
#include "events/stickers/SampleStickers.h"
#include "events/stickers/StickerAlbumView.h"
#include "events/stickers/StickerExchangeView.h"
#include "player/UserDataService.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static StickersService& Book() { return Needed(Service<StickersService>().Get()); }

static void ShowButton(ContestView& lobby) {
  if (!Book().IsEnable()) return;
  const auto& season = *Book().CurrentStickersSeasonData();
  const auto open = [] { UIViewController::Instance().LoadView<StickerEventView>(); };
  const TimeSpan left = season.SeasonalEndDateTime - TimeManager::Instance()->CurrentTime();
  lobby.AddDynamicButton(Format("SK_{0}", season.StickerSeasonId), season.IconPath(), open, left)
      .ShowBadgeWhile([] { return !Book().NotRead().empty(); });
}

static const Registered<StickerAlbumElementView> registeredAlbum;
static const Registered<StickerAlbumElementListAdapter> registeredList;
static const Registered<StickerEventView> registered;
static const Sample<StickerEventView> sample([](auto&) { SampleStickers::Fill(); });
static const Sample<StickerEventView> sampleToTry("to try", [](auto&) { SampleStickers::FillToTry(); });
static const LobbyButtons buttons([](ContestView& lobby) {
  if (!Service<StickersService>().Get()) return;
  lobby.Follow<&UserData::UserLevel>(Player(), [&lobby] { ShowButton(lobby); });
  lobby.Follow<&UserData::UserStickerData>(Player(), [&lobby] { ShowButton(lobby); });
  lobby.Follow<&StickersService::IsEnable>(Book(), [&lobby] { ShowButton(lobby), Book().OpenNextPack(); });
});

// One album

void StickerAlbumElementViewModel::OnPressCard() {
  UIViewController::Instance().LoadView<StickerAlbumView>([album = AlbumData](auto&, auto& opened) { opened.AlbumData = album; });
}

void StickerAlbumElementView::ShowItem() {
  const Tovani::KIV::DB::StickerAlbum& album = *ViewModel().AlbumData;
  CustomBinding<RawImage>::OnValueChanged(*BannerImage, album.Image(), {});
  BorderImage->Color = album.Color();
  Title->SetText(StringExtensions::ToUpper(album.LocaleTitle()));
  OnTap<&StickerAlbumElementView::CardButton>([this] { ViewModel().OnPressCard(); });
  Follow<&UserData::UserStickerData>(Player(), [this] { ShowProgress(); });
}

void StickerAlbumElementView::ShowProgress() {
  const int album = ViewModel().AlbumData->StickerAlbumId;
  const auto& stickers = Book().StickersOf(album);
  const int owned = Book().GetOwnedStickerInAlbum(album), total = int(stickers.size());
  const bool isFull = total > 0 && owned >= total, isCollected = Book().IsAlbumRewardCollected(album);
  OnItsWay->SetActive(total == 0);
  ProgressText->Owner().SetActive(total > 0);
  ProgressText->SetText(Format("{0}/{1}", owned, total));
  ProgressBar->SetProgress(total > 0 ? 100 * float(owned) / float(total) : 0);
  ProgressBar->Owner().SetActive(total > 0 && !isFull);
  ClaimReward->SetActive(isFull && !isCollected), Completed->SetActive(isFull && isCollected);
  const auto isHere = [&](int id) { return std::ranges::count(stickers, id, &StickersService::Sticker::StickerId) > 0; };
  NewBadge->SetActive(std::ranges::any_of(Book().NotRead(), isHere));
}

// The season

void StickerEventViewModel::OnViewShowing() {
  BaseViewModel::OnViewShowing();
  for (const auto& album : Book().Tables().StickerAlbum) albums_.push_back(std::make_shared<StickerAlbumElementViewModel>(album));
}
void StickerEventViewModel::OnViewShowed() { BaseViewModel::OnViewShowed(), Book().CheckGiveSeasonReward(); }
void StickerEventViewModel::OnViewUpdate() { BaseViewModel::OnViewUpdate(), OnPropertyChanged<&StickerEventViewModel::TimeLeftText>(); }
void StickerEventViewModel::OnPressExchangeButton() { UIViewController::Instance().LoadView<StickerExchangeView>(); }
void StickerEventViewModel::OnPressBackButton() { UIViewController::Instance().CloseView(this); }

void StickerEventView::FinishInit() {
  OnTap<&StickerEventView::BackButton>([this] { ViewModel().OnPressBackButton(); });
  OnTap<&StickerEventView::ExchangeButton>([this] { ViewModel().OnPressExchangeButton(); });
  TitleText->SetText(Book().CurrentStickersSeasonData()->LocaleTitle());
  RewardElementListAdapter::Items prizes;
  for (const StickerSeasonReward& reward : Book().Tables().StickerSeasonReward)
    prizes.push_back(std::make_shared<RewardElementViewModel>(reward.RewardData()));
  RewardParent->ShowItems(prizes);
  Follow<&StickerEventViewModel::StickerAlbumList>(AlbumList);
  Follow<&StickerEventViewModel::TimeLeftText>(TimeLeftText);
  Follow<&UserData::UserStickerData>(Player(), [this] { ShowProgress(); });
  ShowCheats();
}

void StickerEventView::ShowProgress() {
  const int owned = Book().GetTotalOwnedStickers(), total = Book().GetTotalStickers();
  CompletionText->SetText(Format("{0} / {1}", owned, total));
  ProgressBar->SetProgress(total > 0 ? 100 * float(owned) / float(total) : 0);
}

void StickerEventView::ShowCheats() {
  constexpr int StickersInTestPack = 9;
  for (const auto& button : {CheatGive, CheatReset}) button->Owner().SetActive(GameManager::DebugMode && GameManager::CheatMode);
  OnTap<&StickerEventView::CheatGive>([this] {
    ViewModel().OnPressBackButton();
    Book().GivePack(TransactionPlace::IAP, StickersInTestPack);
  });
  OnTap<&StickerEventView::CheatReset>([] { Book().RemoveAllStickers(), Player().SetUserStickerData({}), Player().Save(false); });
}
