#include "Gallery.h"

#include <algorithm>

#include "engine/loop/Engine.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Template.h"
#include "ui/UIViewController.h"

Gallery::Gallery() : names_(Templates::All()) {
  std::erase_if(names_, [](const std::string& name) { return name.ends_with("Manager"); });  // there is nothing to see
  Image& wall = UIViewController::Instance().GetLayer(UILayer::Bottom).AddChild("Wall").Add<Image>();
  wall.SetStyle("screen");
  wall.Rect().Stretch();
}

void Gallery::Show(std::string_view name) {
  if (piece_) piece_->Destroy();
  shown_ = name;
  const Object* pattern = Templates::Find(name);
  if (!pattern) return;
  Object& piece = pattern->CopyTo(UIViewController::Instance().GetLayer(UILayer::Middle));
  piece.SetActive(true);
  piece_ = &piece;
  if (const auto sample = Samples().find(name); sample != Samples().end()) Safely("a sample", [&] { sample->second(piece); });
}

void Gallery::Turn(int by) {
  if (names_.empty()) return;
  const int count = int(names_.size()), at = int(std::ranges::find(names_, shown_) - names_.begin());
  Show(names_[std::size_t(((at + by) % count + count) % count)]);
}
