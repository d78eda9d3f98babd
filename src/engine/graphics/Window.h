#pragma once
#include <functional>
#include <memory>
#include <string>
#include <utility>

#include "engine/graphics/Renderer.h"

union SDL_Event;

// The game's window. The picture in it keeps the shape of a phone's screen, as large as the window allows; what is left
// over stays dark. A renderer made after the window draws into it.
class Window {
 public:
  static bool HasDisplay();  // whether there is anything to open a window on

  // Throws std::runtime_error when the display can't show OpenGL ES 3.
  explicit Window(const std::string& title, Vec2 shape = ReferenceScreen);
  ~Window();

  // Hands on what happened since the last call. Mouse and fingers are measured within the view, from its upper left corner.
  // False once the player has closed the window.
  bool Poll(const std::function<void(const SDL_Event&)>& handle);
  bool IsHidden() const;  // minimised: nobody sees what is drawn
  bool HasLostPicture() { return std::exchange(hasLostPicture_, false); }  // since the last question: something lay over it

  Viewport View() const;       // in pixels, which are finer than points on some displays
  Vec2 ViewInPoints() const;   // what the mouse is measured in
  Picture Read() const;        // the view as it was drawn last, before Present()
  void Present();              // shows it, and waits for the display
  bool KeepsPicture() const;   // what was presented is still there to be drawn over

 private:
  struct Driver;
  std::unique_ptr<Driver> driver_;
  Vec2 shape_;
  bool hasLostPicture_ = false;
};
