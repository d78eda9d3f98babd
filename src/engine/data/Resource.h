#pragma once
#include <concepts>
#include <memory>
#include <string>

// Textures, meshes, materials and clips: whoever uses one counts for it, and it can still be destroyed early.
class Resource {
 public:
  virtual ~Resource() = default;

  std::string Name;

  // Frees its memory. Whoever still holds it sees that it isn't live; destroying twice does nothing.
  void Destroy() {
    if (!live_) return;
    live_ = false;
    Free();
  }
  bool IsLive() const { return live_; }

 protected:
  Resource() = default;
  Resource(const Resource& other) : Name(other.Name) {}  // a copy has a life of its own
  Resource& operator=(const Resource& other) {
    Name = other.Name;
    return *this;
  }

 private:
  virtual void Free() = 0;
  bool live_ = true;
};

// Neither missing nor destroyed.
template <std::derived_from<Resource> T>
bool IsLive(const std::shared_ptr<T>& resource) { return resource && resource->IsLive(); }
