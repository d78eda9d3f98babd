#include "support/SupportLetterView.h"

#include <algorithm>
#include <filesystem>

#include "base/Parse.h"
#include "base/io/WholeFile.h"
#include "data/GlobalNamingText.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LayoutType.h"
#include "shell/GameManager.h"
#include "shell/ProjectPath.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<SupportLetterView> registered;
static const Sample<SupportLetterView> sample([](auto& view) {
  const std::string frame = "--------DO NOT DELETE!--------\n";
  view.ViewModel().Init({"help@atelier.example", "Support Request (VKK045712) - Atelier", "Hi Pellida,\nI need help with this:\n\n\n\n\n\n",
                         frame + "UTC Time:12/24/2026 6:05:09 PM\nGame:Atelier\nVersion:1.0.0-1\nF_Player:Atelier-1.0.0\n" + frame});
});

static std::string WithoutEnd(const std::string& lines) { return lines.substr(0, lines.find_last_not_of('\n') + 1); }

void SupportLetterViewModel::Send(const std::string& written) {
  SetLoadingTimeOut(GameManager::Instance()->NetworkTimeOut, [=, this] {
    CloseLoadingIcon();
    GameManager::Instance()->ShowServerDown(Weakly(this, [=, this] { Send(written); }));
  });
  ShowLoadingIcon();
  const std::string file = ProjectPath::SAVE_PATH() + "letter.txt";
  Safely("sending a letter to the support", [&] {
    WriteWholeFile(file, Letter.Subject + "\n\n" + Letter.Text + written + "\n\n" + Letter.Diagnostics, FileAccess::OwnerOnly);
    const auto arrived = Weakly(this, [this] {
      GameManager::Instance()->AddToMessageList(GlobalNamingText()->Read("SupportKnows"));
      UIViewController::Instance().CloseView(this, true);
    });
    CustomerService::UploadAttachmentFiles(Letter.Code + "-letter", "cs_emails", {file}, arrived);
  });
  std::filesystem::remove(file);
}

void SupportLetterView::FinishInit() {
  const SupportMail& letter = ViewModel().Letter;
  Address->SetText(letter.Address);
  Subject->SetText(letter.Subject);
  Greeting->SetText(WithoutEnd(letter.Text));
  Diagnostics->SetText(WithoutEnd(letter.Diagnostics));
  Diagnostics->Owner().Parent()->SetActive(!letter.Diagnostics.empty());
  SendBtn->Interactable = false;  // until there is a word
  OnChange<&SupportLetterView::Written>([this](const std::string& written) {  // the field grows with a long letter
    SendBtn->Interactable = !Trimmed(written).empty();
    Written->Owner().Get<LayoutElement>()->PreferredHeight = std::clamp(Written->Text->PreferredHeight() + 48, 480.f, 1100.f);
  });
  OnTap<&SupportLetterView::SendBtn>([this] { ViewModel().Send(Written->Value()); });
  OnTap<&SupportLetterView::CloseBtn>([this] { UIViewController::Instance().CloseView(&ViewModel(), true); });
}
