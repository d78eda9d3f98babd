#include "base/Format.h"
#include "base/Json.h"
#include "base/Log.h"
#include "engine/data/Texture.h"
#include "engine/loop/MainThread.h"
#include "engine/loop/TaskPool.h"
#include "messages/PhotoText.h"
#include "messages/Profile.h"
#include "player/UserDataService.h"
#include "shell/BuildManager.h"
#include "shell/NetworkManager.h"
#include "shell/ResourcesManager.h"
#include "shell/ServiceManager.h"

// What the player shows of himself: a name and a picture.

namespace {

std::string WithoutScheme(const std::string& address) {
  const std::size_t scheme = address.find("://");
  return scheme == address.npos ? address : address.substr(scheme + 3);
}

}  // namespace

// The name

void UserDataService::ActionUpdateUserName(const std::string& userName, std::function<void(bool)> callBack) {
  const auto answered = [callBack = std::move(callBack)](auto, const std::string& text) {
    const std::string success = JsonText(text).Root()["success"].ToText();
    callBack(success == "\"1\"" || success == "1");
  };
  NetworkManager::Instance()->GetResponse(UserNameRequest{userName, UserData->UserId()}, "", answered);
}

void UserDataService::SetDisplayName(const std::string& name) {
  UserData->SetDisplayName(name);
  Save(false);
}

// The picture

void UserDataService::ActionSubmitProfilePicture(const Texture& image, std::function<void(bool)> callBack) {
  const auto jpeg = std::make_shared<Bytes>(EncodeJpeg(image.ToPicture()));
  const std::string id = UserData->UserId();
  const auto answered = [=, this](NetworkStatus status, const std::string& text) {
    if (status != NetworkStatus::SUCCESS) return callBack(false);
    ProfilePictureReply reply;
    const JsonText json(text);
    if (!json.Root().Read(reply) || ParseInt(reply.success).value_or(0) <= 0) return;
    if (reply.data.empty()) return callBack(true);
    KeepProfilePicture(reply.data, std::move(*jpeg), callBack);
  };
  NetworkManager::Instance()->GetResponse(ProfilePictureRequest{id, ToPhotoText(*jpeg)}, id, Weakly(this, answered));
}

// An address that leads out of the save folder is no picture's.
void UserDataService::KeepProfilePicture(const std::string& address, Bytes jpeg, std::function<void(bool)> callBack) {
  const std::string path = WithoutScheme(address);
  if (ResourcesManager::GetLocalPath(path).empty()) return callBack(true);
  const auto kept = Weakly(this, [this, path, callBack] {
    SetIconPath(path);
    callBack(true);
  });
  TaskPool::Shared().Run([=, jpeg = std::move(jpeg)] {
    ResourcesManager::CreateMemoryStream(path, jpeg);
    MainThread::Post(kept);
  });
}

void UserDataService::SetIconPath(const std::string& path) {
  UserData->SetIcon(path);
  Save(false);
}

std::string UserDataService::UserProfileImagePath(const std::string& userId) {
  constexpr std::size_t PrefixSize = 3;
  if (userId.size() < PrefixSize) return "";
  const std::string server = WithoutScheme(BuildManager::Info().Endpoints.USER_CONTENT_PATH);
  const std::string address = Format("{0}kiv/{1}/{2}/profile_picture/user_icon.jpg", server, userId.substr(0, PrefixSize), userId);
  return ResourcesManager::Exists(address) ? address : "http://" + address;
}
