#include "shell/ResourcesManager.h"

#include <sys/stat.h>

#include <algorithm>
#include <ctime>

#include "base/io/FileStream.h"
#include "base/io/MemoryStream.h"
#include "base/io/WholeFile.h"
#include "engine/data/Texture.h"
#include "engine/files/Content.h"
#include "engine/loop/TaskPool.h"
#include "shell/FirebaseCrashlyticsService.h"
#include "shell/ProjectPath.h"

namespace {

constexpr std::string_view IfModifiedSince = "If-Modified-Since";
constexpr int InBackground = -1;
constexpr std::size_t LargestFile = 256 << 20;  // far above the catalogue, the largest there is

std::string Without(std::string text, std::string_view part) {
  for (auto at = text.find(part); at != std::string::npos; at = text.find(part, at)) text.erase(at, part.size());
  return text;
}

std::string RemoveHttp(std::string_view name) { return Without(Without(std::string(name), "http://"), "https://"); }

std::optional<std::filesystem::path> LocalPath(std::string_view name) {
  return PathInside(ResourcesManager::SavePath(), RemoveHttp(name));
}

// Where a download is written: no file's name has a "?".
std::optional<std::filesystem::path> WrittenPath(std::string_view name) {
  return PathInside(ResourcesManager::SavePath(), Without(RemoveHttp(name), "?"));
}

void Write(std::string_view name, const Bytes& data) {
  const auto path = WrittenPath(name);
  if (!path) throw std::runtime_error(Format("{0} is no name of a file", name));
  WriteWholeFile(*path, {reinterpret_cast<const char*>(data.data()), data.size()});
}

// The beginning of time when the file is gone, or comes from a time that is still ahead, so that the server sends it whatever its age.
DateTime LastWrite(const std::string& file) {
  struct stat facts {};
  const bool isKnown = ::stat(file.c_str(), &facts) == 0 && facts.st_mtime <= std::time(nullptr);
  return DateTime::FromUnixSeconds(isKnown ? facts.st_mtime : 0);
}

void Answer(ResourcesManager::OnContent callBack, bool success, std::string name, ResourcesManager::Content content = {}) {
  if (!callBack) return;
  MainThread::Post([=, callBack = std::move(callBack)] { callBack(success, name, content); });
}

// What the files of one batch have in common.
struct Batch {
  std::int64_t total;
  ResourcesManager::OnLoaded callBack;
  ResourcesManager::BatchProgress progress;
  std::int64_t completed = 0;
  bool success = true;

  void Count(bool loaded) {
    success &= loaded;
    ++completed;
    if (progress) progress(completed, total);
    if (completed == total && callBack) std::exchange(callBack, nullptr)(success);
  }
};

}  // namespace

void ResourcesManager::OnCreated() {
  if (BecomeInstance() && SourcePath.empty()) SourcePath = ProjectPath::STORAGE_PATH();
}

// The mirror

std::string ResourcesManager::SavePath() { return ProjectPath::SAVE_PATH(); }
std::string ResourcesManager::GetLocalPath(std::string_view name) { return LocalPath(name).value_or("").string(); }

bool ResourcesManager::Exists(std::string_view name) {
  std::error_code unreadable;
  return std::filesystem::is_regular_file(GetLocalPath(name), unreadable);
}

void ResourcesManager::Delete(std::string_view name) {
  if (Exists(name)) std::filesystem::remove(GetLocalPath(name));
}

ResourcesManager::Content ResourcesManager::GetStream(std::string_view path) {
  Content stream;
  if (Exists(path)) Safely("opening a mirrored file", [&] { stream = std::make_shared<FileStream>(GetLocalPath(path)); });
  else LogWarning(Format("No file name: {0} in local folder", path));
  return stream;
}

ResourcesManager::Content ResourcesManager::CreateMemoryStream(std::string_view name, Bytes data) {
  Write(name, data);
  return std::make_shared<MemoryStream>(std::move(data));
}

// Loading

ResourcesManager::Request ResourcesManager::Load(const std::string& name, OnContent callBack, SingleProgress progress,
                                                 bool updateImmediately) {
  if (!Exists(name)) return LoadFromNetwork(name, std::move(callBack), std::move(progress));
  LoadFromStreamingAsset(GetLocalPath(name), name, std::move(callBack), updateImmediately);
  return nullptr;
}

ResourcesManager::Request ResourcesManager::Load(const std::string& name, OnLoaded callBack, SingleProgress progress,
                                                 bool updateImmediately) {
  const auto loaded = [callBack = std::move(callBack)](bool success, const std::string&, const Content&) {
    if (callBack) callBack(success);
  };
  return Load(name, OnContent(loaded), std::move(progress), updateImmediately);
}

void ResourcesManager::Load(const std::vector<std::string>& names, OnLoaded callBack, BatchProgress progress,
                            bool updateImmediately) {
  const auto batch = std::make_shared<Batch>(std::int64_t(names.size()), std::move(callBack), std::move(progress));
  const OnLoaded count = [batch](bool loaded) { batch->Count(loaded); };
  for (const std::string& name : names) Load(name, count, {}, updateImmediately);
}

void ResourcesManager::LoadAnew(const std::vector<std::string>& names, OnLoaded callBack) {
  const auto batch = std::make_shared<Batch>(std::int64_t(names.size()), std::move(callBack));
  const auto count = [batch](bool loaded, const std::string&, const Content&) { batch->Count(loaded); };
  for (const std::string& name : names) LoadFromNetwork(name, count);
}

void ResourcesManager::LoadFromStreamingAsset(const std::string& localPath, const std::string& name, OnContent callBack,
                                              bool updateImmediately) {
  if (callBack) callBack(true, name, std::make_shared<FileStream>(localPath));
  LoadFromNetwork(name, updateImmediately ? std::move(callBack) : OnContent(), {},
                  {{std::string(IfModifiedSince), LastWrite(localPath).ToHttp()}}, InBackground);
}

ResourcesManager::Request ResourcesManager::LoadFromNetwork(const std::string& name, OnContent callBack, SingleProgress progress,
                                                            HttpHeaders headers, int priority) {
  if (!WrittenPath(name)) {
    LogWarning(Format("{0} is no name of a file", name));
    Answer(std::move(callBack), false, name);
    return nullptr;
  }
  const std::string url = name.find("://") == std::string::npos ? SourcePath + name : name;
  const auto isCheck = [](const auto& header) { return header.first.find(IfModifiedSince) != std::string::npos; };
  const bool isFirst = std::ranges::none_of(headers, isCheck);
  if (isFirst) downloadList_.push_back(url);

  const auto onFinished = [this, name, isFirst, callBack = std::move(callBack)](const Request& request) {
    if (isFirst && request->State() == HttpState::Finished && request->Reply().IsSuccess()) ForgetDownload(request->Url);
    TakeReply(*request, name, callBack);
  };
  const Request request = client_.Make(HttpMethod::Get, url, Weakly(this, onFinished));
  if (progress) {
    progress(url, 0, 1);
    request->OnProgress = [url, progress = std::move(progress)](auto received, auto total) { progress(url, received, total); };
  }
  request->Headers = std::move(headers);
  request->Priority = priority;
  request->MostBytes = LargestFile;
  request->Send();
  return request;
}

void ResourcesManager::ForgetDownload(const std::string& url) {
  if (const auto place = std::ranges::find(downloadList_, url); place != downloadList_.end()) downloadList_.erase(place);
}

void ResourcesManager::TakeReply(HttpRequest& request, const std::string& name, OnContent callBack) {
  if (request.State() == HttpState::Aborted) return;
  if (request.State() != HttpState::Finished) LogInfo(Format("HTTPRequestStates.{0}", request.State()));
  if (request.State() != HttpState::Finished || !request.Reply().IsSuccess()) return Answer(std::move(callBack), false, name);

  if (request.Reply().Status == 304 && std::filesystem::exists(*WrittenPath(name))) return;
  if (!request.Reply().Body.empty()) return Keep(name, request.TakeBody(), std::move(callBack));
  FirebaseCrashlyticsService::Log("No data cameback for URL:" + request.Url);
  LogInfo("no data");
  Answer(std::move(callBack), true, name);
}

// The callback goes to the worker and back, so that it ends its life on the main thread.
void ResourcesManager::Keep(const std::string& name, std::string data, OnContent callBack) {
  TaskPool::Shared().Run([name, data = std::move(data), callBack = std::move(callBack)]() mutable {
    const auto content = std::make_shared<MemoryStream>(Bytes(data.begin(), data.end()));
    try {
      Write(name, content->Data());
    } catch (const std::exception& error) {
      FirebaseCrashlyticsService::LogException(error);
      LogWarning(Format("Use data directly\n{0}", FullText(error)));
    }
    Answer(std::move(callBack), true, name, content);
  });
}

// Other sources

void ResourcesManager::LoadByWebRequest(const std::string& name, OnTexture callBack) {
  const auto decode = [callBack = std::move(callBack)](bool success, const std::string& name, const Content& content) {
    if (!success || !content) return;
    TaskPool::Shared().Run([name, content, callBack]() mutable {
      auto picture = DecodePicture(ReadUpTo(*content));
      if (!picture) return LogError(Format("{0} is no picture", name));
      const auto texture = Texture::Of(std::move(*picture), std::filesystem::path(name).filename());
      MainThread::Post([texture, callBack = std::move(callBack)] { callBack(texture); });
    });
  };
  if (const std::string path = GetLocalPath(name); Exists(name)) decode(true, name, std::make_shared<FileStream>(path));
  else LoadFromNetwork(name, decode);
}

void ResourcesManager::LoadFromResources(std::string_view name, const std::function<void(const Content&)>& callBack) {
  const auto text = ReadWholeFile(ContentFile(name));
  if (!text) LogWarning(Format("{0} did not come with the game", name));
  if (callBack) callBack(text ? std::make_shared<MemoryStream>(Bytes(text->begin(), text->end())) : nullptr);
}
