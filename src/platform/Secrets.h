#pragma once
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <string>

// Remembers the password that signs the player in again at the next start. It is never in a file of the game: where the
// device has no place for secrets, it is forgotten when the program ends. Belongs to the main thread.
class Secrets {
 public:
  // The device's own place. Both may take long, and throw when there is none.
  struct Place {
    std::function<std::optional<std::string>()> read;
    std::function<void(const std::optional<std::string>& secret)> write;  // none: forget it
  };

  Secrets() = default;
  explicit Secrets(Place place) : place_(std::make_shared<Place>(std::move(place))) {}

  void Set(std::optional<std::string> secret);
  void Get(std::function<void(const std::optional<std::string>& secret)> onRead);  // never inside the call

 private:
  struct State {
    std::mutex mutex;  // never held while the place is busy
    std::optional<std::string> secret;
    bool isKnown = false;
    std::mutex busy;  // one worker after the other: what was set last is written last
    std::optional<std::string> Latest();
  };
  const std::shared_ptr<const Place> place_;
  const std::shared_ptr<State> state_ = std::make_shared<State>();
};
