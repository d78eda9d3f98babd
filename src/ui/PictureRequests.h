#pragma once
#include <functional>
#include <memory>
#include <string>

class Graphic;
class Texture;

// Loads the pictures of widgets from the content server. A widget waits for one picture at a time: what comes for an
// earlier wish is no longer shown.
class PictureRequests {
 public:
  static bool IsPath(const std::string& value) { return value.find_first_of("/\\") != std::string::npos; }

  // The widget can't be seen until then. The action takes the picture in a later frame, or none when it can't be had; it isn't
  // called when the widget has gone. A few pictures appear in each frame.
  static void Load(Graphic& widget, const std::string& path, std::function<void(std::shared_ptr<Texture>)> take);
  static bool AreWaiting();  // any of them
  static void Forget(Graphic& widget);  // it can be seen again, with what it shows
};
