#include "support/CustomerService.h"

#include <openssl/evp.h>

#include <filesystem>
#include <random>
#include <set>

#include "base/Base64.h"
#include "base/Format.h"
#include "base/Log.h"
#include "base/Require.h"
#include "base/io/WholeFile.h"
#include "base/io/ZipWriter.h"
#include "core/diagnostics/SystemInfo.h"
#include "data/LocalizationService.h"
#include "inbox/PolljoyService.h"
#include "messages/Form.h"
#include "platform/Address.h"
#include "platform/Desktop.h"
#include "player/UserDataService.h"
#include "player/UserPreferenceService.h"
#include "rewards/RewardManager.h"
#include "shell/BuildManager.h"
#include "shell/GameManager.h"
#include "shell/NetworkManager.h"
#include "shell/ProjectPath.h"
#include "shell/ServiceManager.h"
#include "support/SupportLetterView.h"
#include "ui/UIViewController.h"

namespace {

constexpr std::string_view PayKey = "pay_user";

std::string Written(DateTime time) { return time.ToString("M/d/yyyy h:mm:ss tt"); }

std::string MakeEmailRefCode() {
  const BuildInfo& build = BuildManager::Info();
  const std::string text = Format("{0} {1} {2} {3}", build.PackageName, build.ApplicationFullName(), SystemInfo::DeviceUniqueIdentifier(),
                                  Written(DateTime::Now().ToLocal()));
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned size = 0;
  Require(EVP_Digest(text.data(), text.size(), digest, &size, EVP_md5(), nullptr) == 1, "there is a digest");
  std::string code;
  for (const unsigned char byte : std::span(digest, size)) code += {"0123456789ABCDEF"[byte >> 4], "0123456789ABCDEF"[byte & 15]};
  return code;
}

std::string DiagnosticsFor(const std::string& category, const std::string& code) {
  constexpr std::string_view frame = "--------DO NOT DELETE!--------\n";
  const BuildInfo& build = BuildManager::Info();
  std::string text(frame);
  text += Format("UTC Time:{0}\nGame:{1}\nVersion:{2}-{3}\n", Written(DateTime::Now()), build.DisplayName, build.ApplicationVersion,
                 GameManager::DatabaseVersion());
  text += Format("{0}Player:{1}\nUID:{2}\nU_Level:{3}\n", CustomerService::HasUserPay() ? "P_" : "F_", build.ApplicationFullName(),
                 Player().UserId(), Player().UserLevel());
  text += Format("Category:{0}\nLanguage: {1}\n", category, LocalizationService::SelectedLanguage().DisplayName);
  text += Format("Device:{0} ({1}) {2}\nOS:{3}\nGraphics:{4}, {5}\nRef:{6}\n", SystemInfo::DeviceUniqueIdentifier(), PolljoyService::Tag(),
                 SystemInfo::DeviceModel(), SystemInfo::OperatingSystem(), SystemInfo::GraphicsDeviceName(),
                 SystemInfo::GraphicsDeviceVersion(), code);
  return text.append(frame);
}

SupportMail Compose(const std::string& category, bool useIssue) {
  const BuildInfo& build = BuildManager::Info();
  const EmailInfo& wanted = build.EmailInfo;
  SupportMail mail;
  mail.Address = useIssue ? wanted.IssueAddress : wanted.GeneralAddress;
  if (mail.Address.empty()) mail.Address = wanted.FallbackAddress;
  mail.Subject = category + " - " + build.DisplayName + wanted.SubjectSuffix;
  mail.Text = Format("Hi {0},\n", wanted.GreetingName.empty() ? "Pellida" : wanted.GreetingName);
  mail.Text += wanted.PromptText.empty() ? "I need help with this:\n\n\n\n\n\n" : wanted.PromptText;
  mail.Code = MakeEmailRefCode();
  if (wanted.IncludeDiagnostics) mail.Diagnostics = DiagnosticsFor(category, mail.Code);
  return mail;
}

// Of two files with the same name the second gets a number.
std::vector<FileToPack> FilesThere(const CustomerService::Files& paths) {
  std::vector<FileToPack> files;
  std::set<std::string> names;
  for (const std::filesystem::path path : paths) {
    if (!std::filesystem::is_regular_file(path)) continue;
    std::string name = path.filename().string();
    for (int number = 2; !names.insert(name).second; ++number) name = Format("{0}-{1}", number, path.filename().string());
    files.push_back({path, name});
  }
  return files;
}

}  // namespace

// Writing

void CustomerService::SendOtherSuggestionsEmail(const Files& attachmentFilePathes) {
  std::string number = std::to_string(std::random_device()() % 1000000);
  number.insert(0, 6 - number.size(), '0');
  SendEmail("Support Request (VKK" + number + ")", true, attachmentFilePathes);
}

void CustomerService::SendEmail(const std::string& category, bool useIssue, const Files& attachmentFilePathes) {
  const SupportMail mail = Compose(category, useIssue);
  Safely("sending the logs to the support", [&] { UploadAttachmentFiles(mail.Code, "cs_emails", attachmentFilePathes); });
  GameManager::Log(mail.Body());
  ShowEmailComposer(mail);
}

void CustomerService::SendPatchEmail(const std::string& title, const std::string& content, const std::vector<std::string>& emailList) {
  std::string addresses;
  for (const std::string& address : emailList) addresses += (addresses.empty() ? "" : ",") + address;
  ShowEmailComposer({.Address = addresses, .Subject = title, .Text = content, .Code = MakeEmailRefCode()});
}

void CustomerService::OpenMail(const SupportMail& mail) {
  using messages::Escaped;
  const std::string link = Format("mailto:{0}?subject={1}&body={2}", mail.Address, Escaped(mail.Subject), Escaped(mail.Body()));
  if (HasMailProgram() && OpenAddress(link)) return;
  UIViewController::Instance().LoadView<SupportLetterView>([mail](auto&, auto& letter) { letter.Init(mail); });
}

// Files

void CustomerService::UploadAttachmentFiles(const std::string& filename, const std::string& supportType, const Files& attachmentFilePathes,
                                            std::function<void()> arrived) {
  const auto files = FilesThere(attachmentFilePathes);
  if (filename.empty() || files.empty()) return;
  const std::string archive = filename + ".zip", path = ProjectPath::SAVE_PATH() + archive;
  LogInfo("zipping files: " + path);
  WriteZip(path, files);
  const std::string content = ReadWholeFile(path).value_or("");
  std::filesystem::remove(path);
  if (content.empty()) return;
  LogInfo("start uploading");
  const std::string text = ToBase64({reinterpret_cast<const std::uint8_t*>(content.data()), content.size()});
  NetworkManager::Instance()->UploadCSFiles(archive, text, supportType, [arrived = std::move(arrived)](auto, const auto&) { arrived(); });
}

void CustomerService::WithLogs(const std::function<void(const Files& logs)>& send) {
  Files files;
  const auto add = [&](const auto& log) { if (log) files.push_back(log->LogFilePath); };
  for (const auto* log : {&BuildInfo::DebugLog, &BuildInfo::OldPurchaseLog, &BuildInfo::PurchaseLog, &BuildInfo::TimeLog}) add(log->Get());
  files.push_back(UserDataService::LocalDBPath());
  for (const RewardType type : {RewardType::Coin, RewardType::Gem, RewardType::Ticket, RewardType::CollectionCard, RewardType::SpinWheel})
    add(RewardManager::GetTransactionLog(type));
  const auto player = Service<UserDataService>().Get();  // none yet while the game starts
  if (player) Safely("copying the record for the support", [&] { player->CopyToLocal(); });
  Safely("telling the support", [&] { send(files); });
  UserDataService::DeleteLocal();
}

// Who has paid

bool CustomerService::HasUserPay() { return Service<UserPreferenceService>()->GetBool(PayKey); }
void CustomerService::SetHasUserPay() { Service<UserPreferenceService>()->SetBool(PayKey, true); }
