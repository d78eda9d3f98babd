#pragma once

// From the one that is drawn first to the one that lies over all.
enum class UILayer { Bottom, Middle, Avatar, Avatar2, Overlay, Top, ScreenVFX };

// What a screen is to the screen controller. It opens on its own Layer, else on that of its marker, else on the middle one:
//   static constexpr UILayer Layer = UILayer::Top;
struct IPopupView { virtual ~IPopupView() = default; static constexpr UILayer Layer = UILayer::Top; };  // one at a time, further ones wait
struct IQueueView { virtual ~IQueueView() = default; };          // the same, in a queue of their own
struct ISingletonView { virtual ~ISingletonView() = default; };  // opening one closes the one before it
struct IHUDView { virtual ~IHUDView() = default; static constexpr UILayer Layer = UILayer::Overlay; };
struct IDebugView { virtual ~IDebugView() = default; static constexpr UILayer Layer = UILayer::Top; };
