#pragma once

// What a screen is to the screen controller.
struct IPopupView { virtual ~IPopupView() = default; };      // one at a time, further ones wait
struct IQueueView { virtual ~IQueueView() = default; };      // the same, in a queue of their own
struct ISingletonView { virtual ~ISingletonView() = default; };  // opening one closes the one before it
struct IHUDView { virtual ~IHUDView() = default; };
struct IDebugView { virtual ~IDebugView() = default; };
