#pragma once
#include <utility>

namespace Tovani::Kru {

// The pixels that a bitmap node shows. Kinds that hold something free it in Destroy(), and call Dispose() when they end.
class TextureData {
 public:
  virtual ~TextureData() = default;
  virtual int Width() const = 0;
  virtual int Height() const = 0;
  void Dispose() {
    if (!std::exchange(disposed_, true)) Destroy();
  }

 private:
  virtual void Destroy() = 0;
  bool disposed_ = false;
};

}  // namespace Tovani::Kru
