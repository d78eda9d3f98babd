#include "ui/BasicRewardPopupView.h"

#include <cmath>

#include "base/Format.h"
#include "data/GlobalNamingText.h"
#include "engine/ui/LayoutType.h"
#include "rewards/CurrencyTool.h"
#include "shell/GameManager.h"
#include "shell/SoundManager.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<BasicRewardPopupView> registered;
static const Sample<BasicRewardPopupView> sample([](auto& popup) { popup.ViewModel().Init(CurrencyType::CURRENCY_COIN, 500); });

namespace {

constexpr float CountSeconds = 1.5f;
constexpr int ManyFrom = 100;  // worth the sound of falling coins

const char* SoundOf(CurrencyType type) {
  switch (type) {
    case CurrencyType::CURRENCY_COIN: return SoundTag::Cash;
    case CurrencyType::CURRENCY_GEM: case CurrencyType::STASH_GEM: return SoundTag::Gem;
    case CurrencyType::CURRENCY_TICKET: return SoundTag::Ticket;
    default: return nullptr;
  }
}

}  // namespace

void BasicRewardPopupViewModel::Init(::CurrencyType type, int amount) {
  waitForClose_ = true;
  CurrencyType = type;
  if (const char* sound = SoundOf(type)) SoundManager::Instance()->Play(sound, true);
  Amount = amount;
  currencySpriteName_ = CurrencyTool::GetCurrencyIconDetail(type);
  GameManager::Instance()->Delay(SecondsToClose, Weakly(this, [this] { CloseOnce(); }));
}

void BasicRewardPopupViewModel::CloseOnce() {
  if (std::exchange(waitForClose_, false)) UIViewController::Instance().CloseView(this, true);
}

void BasicRewardPopupViewModel::OnCloseBtnClicked() {
  if (waitForClose_) Tween.Kill();
  CloseOnce();
}

void BasicRewardPopupView::Init() { CurrencyIcon->RestartShine(); }

void BasicRewardPopupView::FinishInit() {
  BasicRewardPopupViewModel& model = ViewModel();
  Follow<&BasicRewardPopupViewModel::CurrencySpriteName>(CurrencyIcon);
  const auto texts = GlobalNamingText();
  if (texts) Title->SetText(texts->YouHaveEarned());
  if (texts && !model.SavedIn.empty()) {
    Title->SetText(Format(texts->Read("SavedIn", "Saved in \"{0}\""), model.SavedIn));
    CloseBtn->SetLabel(texts->Okay());
  }
  Message->SetText("0");
  if (model.Amount >= ManyFrom) SoundManager::Instance()->Play(SoundTag::IncrementCoin, true);
  model.Tween = Tween::Run(&*Message, CountSeconds, [this, amount = model.Amount](float part) {
    Message->SetText(ToText(std::lround(double(amount) * part)));
  });
  OnTap<&BasicRewardPopupView::CloseBtn>([this] { ViewModel().OnCloseBtnClicked(); });
}
