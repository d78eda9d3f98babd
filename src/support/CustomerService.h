#pragma once
#include <functional>
#include <string>
#include <vector>

// A letter to the support. Its code is also the name of the archive that lies with the server.
struct SupportMail {
  std::string Address, Subject, Text, Diagnostics, Code;
  std::string Body() const { return Text + Diagnostics; }
};

// Helps the player to write to the support, and sends her logs there by themselves.
class CustomerService {
 public:
  using Files = std::vector<std::string>;

  // Opens the letter; what it can't take along is left out.
  void SendOtherSuggestionsEmail(const Files& attachmentFilePathes);
  void SendEmail(const std::string& category, bool useIssue, const Files& attachmentFilePathes);
  std::function<void(const SupportMail& mail)> ShowEmailComposer = OpenMail;

  // For developers; the game's own screens write none of these.
  void SendPurchaseIssueEmail(const Files& attachmentFilePathes) { SendEmail("Purchase Issue", true, attachmentFilePathes); }
  void SendNetworkIssueEmail(const Files& attachmentFilePathes) { SendEmail("Network Issue", true, attachmentFilePathes); }
  void SendFeedbackIssueEmail(const Files& attachmentFilePathes) { SendEmail("Feedback / Issue", true, attachmentFilePathes); }
  void SendFeedbackEmail() { SendEmail("Feedback", false, {}); }
  void SendContestMetaDataEmail(const std::string& metaData) { SendPatchEmail("Contest Metadata", metaData, {}); }
  void SendPatchEmail(const std::string& title, const std::string& content, const std::vector<std::string>& emailList);

  // Whatever there is of these files, in one archive. Throws when it can't be written; nothing is left of it here.
  static void UploadAttachmentFiles(const std::string& filename, const std::string& supportType, const Files& attachmentFilePathes,
                                    std::function<void()> arrived = [] {});

  // What the support needs to see: the game's logs, and a copy of the player's record that is gone afterwards.
  static void WithLogs(const std::function<void(const Files& logs)>& send);

  static bool HasUserPay();
  static void SetHasUserPay();  // from then on, and on all her machines

 private:
  static void OpenMail(const SupportMail& mail);  // in the player's own program, or here where she has none
};
