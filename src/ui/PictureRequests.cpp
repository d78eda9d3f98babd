#include "ui/PictureRequests.h"

#include <map>
#include <vector>

#include "base/Log.h"
#include "engine/data/Texture.h"
#include "engine/loop/Engine.h"
#include "engine/loop/MainThread.h"
#include "engine/loop/TaskPool.h"
#include "engine/scene/Object.h"
#include "engine/ui/Graphic.h"
#include "formats/imaging/TextureDecoder.h"
#include "shell/ResourcesManager.h"

namespace {

using Action = std::function<void(std::shared_ptr<Texture>)>;

struct Wish {
  int number = 0;  // no other wish has it
  Ref<Graphic> widget;
  Action take;
  ResourcesManager::Request request;  // none when the file is here
};
std::map<int, Wish> wishes;  // by the id of the widget's object
std::vector<Ref<Graphic>> unseen;  // whose picture couldn't be had, until they show something else

std::shared_ptr<Texture> Decode(const std::string& path, const ResourcesManager::Content& content) {
  if (path.ends_with(".pvr")) {
    const auto decoder = Tovani::Imaging::TextureDecoder::Create(content);
    decoder->Decode();
    auto texture = decoder->CreateTexture(0);
    texture->SetPicture(texture->ToPicture());  // or the renderer would have to decode it within a frame
    return texture;
  }
  auto texture = std::make_shared<Texture>();
  if (!texture->LoadEncoded(ReadUpTo(*content))) throw std::runtime_error("this is no picture");
  return texture;
}

// A damaged copy is thrown away, so that a fresh one can come.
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

// The renderer sends a picture to the driver when it first draws it. With more of them one frame would take noticeably long.
bool HasRoomInThisFrame(const Texture& picture) {
  constexpr int MostPixels = 512 * 512;
  static int frame = 0, pixels = 0;
  const int now = Engine::Instance().Time.frame;
  if (std::exchange(frame, now) != now) pixels = 0;
  if (pixels > 0 && pixels + picture.Width() * picture.Height() > MostPixels) return false;
  pixels += picture.Width() * picture.Height();
  return true;
}

// None when the widget no longer waits for that.
Wish* FindWish(int id, int number) {
  const auto wish = wishes.find(id);
  return wish != wishes.end() && wish->second.number == number ? &wish->second : nullptr;
}

void Show(int id, int number, std::shared_ptr<Texture> picture) {
  if (!FindWish(id, number)) return;
  if (picture && !HasRoomInThisFrame(*picture)) return MainThread::Post([=] { Show(id, number, picture); });
  const Wish wish = std::move(wishes.extract(id).mapped());
  if (!wish.widget) return;
  if (picture) wish.widget->SetAlpha(1);
  else std::erase(unseen, nullptr), unseen.push_back(wish.widget);  // and without those that have gone
  wish.take(std::move(picture));
}

void Ask(int id, int number, const std::string& path) {
  if (!FindWish(id, number)) return;
  const bool isCopy = ResourcesManager::Exists(path);
  const auto decode = [=](bool success, const std::string& name, const ResourcesManager::Content& content) {
    if (!FindWish(id, number)) return;
    if (!success || !content) return LogWarning("fail to load " + name), MainThread::Post([=] { Show(id, number, nullptr); });
    TaskPool::Shared().Run([=] {
      MainThread::Post([=, picture = ReadPicture(path, content)] {
        if (!picture && isCopy) Ask(id, number, path);
        else Show(id, number, picture);
      });
    });
  };
  const auto request = ResourcesManager::Instance()->Load(path, decode);
  if (Wish* wish = FindWish(id, number)) wish->request = request;
}

}  // namespace

void PictureRequests::Load(Graphic& widget, const std::string& path, Action take) {
  static int lastNumber = 0;
  Forget(widget);
  const int id = widget.Owner().Id(), number = ++lastNumber;
  wishes[id] = {number, &widget, std::move(take)};
  widget.SetAlpha(0);
  Ask(id, number, path);
}

bool PictureRequests::AreWaiting() { return !wishes.empty(); }

void PictureRequests::Forget(Graphic& widget) {
  const auto wish = wishes.extract(widget.Owner().Id());
  if (std::erase(unseen, &widget) > 0 || wish) widget.SetAlpha(1);
  if (wish && wish.mapped().request) wish.mapped().request->Abort();
}
