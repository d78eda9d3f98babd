#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/Bytes.h"
#include "base/io/Stream.h"
#include "engine/http/HttpClient.h"
#include "shell/SceneManager.h"

class Texture;

// Keeps a mirror of the content server below the save folder. What is there is used at once, and checked for news in the
// background; the rest is downloaded and kept. The mirror holds whole files only.
//
// A file goes by its path on the content server, or by a full address.
class ResourcesManager : public SceneManager<ResourcesManager> {
 public:
  using Content = std::shared_ptr<Stream>;
  using OnContent = std::function<void(bool success, const std::string& name, const Content& content)>;
  using OnLoaded = std::function<void(bool success)>;
  using OnTexture = std::function<void(const std::shared_ptr<Texture>& texture)>;
  using SingleProgress = std::function<void(const std::string& url, std::int64_t received, std::int64_t total)>;
  using BatchProgress = std::function<void(std::int64_t completed, std::int64_t total)>;
  using Request = std::shared_ptr<HttpRequest>;

  std::string SourcePath;  // of the content server; the build's own when none is set
  struct Fields : FieldList<&ResourcesManager::SourcePath> {};

  // A file of the mirror is handed over inside this call, and there is no request. Otherwise the answer comes in a later
  // frame, and none comes when the request is aborted. With "updateImmediately" it comes again when the server has news.
  Request Load(const std::string& name, OnContent callBack, SingleProgress progress = {}, bool updateImmediately = false);
  Request Load(const std::string& name, OnLoaded callBack, SingleProgress progress = {}, bool updateImmediately = false);
  // True once all are there. Nothing is called for an empty list.
  void Load(const std::vector<std::string>& names, OnLoaded callBack, BatchProgress progress, bool updateImmediately = false);

  // The same, but all are downloaded, whether or not they are there.
  void LoadAnew(const std::vector<std::string>& names, OnLoaded callBack);

  Request LoadFromNetwork(const std::string& name, OnContent callBack, SingleProgress progress = {}, HttpHeaders headers = {},
                          int priority = 5);
  void LoadFromStreamingAsset(const std::string& localPath, const std::string& name, OnContent callBack, bool updateImmediately);
  void LoadByWebRequest(const std::string& name, OnTexture callBack);  // decoded on a worker; nothing is called when it fails
  // From the data that came with the game.
  static void LoadFromResources(std::string_view name, const std::function<void(const Content&)>& callBack);

  const std::vector<std::string>& DownloadList() const { return downloadList_; }  // addresses of first downloads

  // The mirror itself, for any thread. A name that leads out of the save folder is no file's.
  static std::string SavePath();
  static std::string GetLocalPath(std::string_view name);  // empty when there can't be one
  static bool Exists(std::string_view name);
  static void Delete(std::string_view name);
  static Content GetStream(std::string_view path);  // none when the file is missing
  static Content CreateMemoryStream(std::string_view name, Bytes data);  // writes the file; throws when that fails

  void OnCreated() override;

 private:
  void ForgetDownload(const std::string& url);
  void TakeReply(HttpRequest& request, const std::string& name, OnContent callBack);
  static void Keep(const std::string& name, std::string data, OnContent callBack);

  HttpClient client_;
  std::vector<std::string> downloadList_;
};
