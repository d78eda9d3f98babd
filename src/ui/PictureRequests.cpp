#include "ui/PictureRequests.h"

#include <map>

#include "base/Log.h"
#include "engine/data/Texture.h"
#include "engine/scene/Object.h"
#include "engine/ui/Graphic.h"
#include "formats/imaging/TextureDecoder.h"
#include "shell/ResourcesManager.h"

namespace {

struct Wish {
  std::string path;
  ResourcesManager::Request request;  // none when the file is here
};
std::map<int, Wish> wishes;  // by the id of the widget's object

std::shared_ptr<Texture> Decode(const std::string& path, const ResourcesManager::Content& content) {
  if (path.ends_with(".pvr")) {
    const auto decoder = Tovani::Imaging::TextureDecoder::Create(content);
    decoder->Decode();
    return decoder->CreateTexture(0);
  }
  auto texture = std::make_shared<Texture>();
  if (!texture->LoadEncoded(ReadUpTo(*content))) throw std::runtime_error("this is no picture");
  return texture;
}

// A damaged copy is thrown away, so that the next wish brings a fresh one.
std::shared_ptr<Texture> ReadPicture(const std::string& path, const ResourcesManager::Content& content) try {
  auto texture = Decode(path, content);
  texture->Name = path;
  texture->Wrap = TextureWrap::Clamp;
  return texture;
} catch (const std::exception& error) {
  LogError(path, error.what());
  if (ResourcesManager::Exists(path)) ResourcesManager::Delete(path);
  return nullptr;
}

}  // namespace

void PictureRequests::Load(Graphic& widget, const std::string& path, std::function<void(std::shared_ptr<Texture>)> take) {
  Forget(widget);
  const int id = widget.Owner().Id();
  wishes[id] = {path};
  widget.SetAlpha(0);
  const auto answer = [id, path, widget = Ref(&widget), take = std::move(take)](bool success, const std::string& name,
                                                                                const ResourcesManager::Content& content) {
    if (!success || !content) return LogWarning("fail to load " + name);
    const auto wish = wishes.find(id);
    if (wish == wishes.end() || wish->second.path != path) return;
    wishes.erase(wish);
    if (!widget) return;
    const auto picture = ReadPicture(path, content);
    if (picture) widget->SetAlpha(1);
    take(picture);
  };
  const auto request = ResourcesManager::Instance()->Load(path, answer);
  if (const auto wish = wishes.find(id); wish != wishes.end()) wish->second.request = request;
}

bool PictureRequests::AreWaiting() { return !wishes.empty(); }

void PictureRequests::Forget(Graphic& widget) {
  const auto wish = wishes.extract(widget.Owner().Id());
  if (!wish) return;
  widget.SetAlpha(1);
  if (wish.mapped().request) wish.mapped().request->Abort();
}
