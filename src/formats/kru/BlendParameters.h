#pragma once
#include <atomic>
#include <map>
#include <memory>
#include <string>

#include "engine/data/Math.h"

namespace Tovani::Kru {

// The values of a blend node, by their names. Every change raises a flag that stops work on the node's pixels, so it is raised
// from the start; whoever begins such work lowers it. All nodes of a tree share one flag.
class BlendParameters {
 public:
  struct SharedCancelStateObject {
    std::atomic<bool> Value = false;
  };

  BlendParameters() = default;
  BlendParameters(const BlendParameters& other);  // with a flag of its own, as the other one stands
  BlendParameters& operator=(const BlendParameters&) = delete;
  virtual ~BlendParameters() = default;

  bool Canceled() const { return canceled_->Value; }
  void SetCanceled(bool canceled) { canceled_->Value = canceled; }

  virtual bool SetColor(const std::string& parameter, const Color& value) { return Set(colorParams_, parameter, value); }
  bool SetVector2(const std::string& parameter, Vec2 value) { return SetVector4(parameter, {value.x, value.y}); }
  bool SetVector3(const std::string& parameter, Vec3 value) { return SetVector4(parameter, {value.x, value.y, value.z}); }
  bool SetVector4(const std::string& parameter, Vec4 value) { return Set(vectorParams_, parameter, value); }
  bool SetFloat(const std::string& parameter, float value) { return Set(floatParams_, parameter, value); }
  bool SetInt(const std::string& parameter, int value) { return Set(intParams_, parameter, value); }
  bool SetBool(const std::string& parameter, bool value) { return Set(boolParams_, parameter, value); }
  bool SetString(const std::string& parameter, std::string value) { return Set(stringParams_, parameter, std::move(value)); }

  // As texts. A value that isn't there reads as 0, "False" or an empty text, a colour as white.
  std::string GetColorAsString(std::string_view parameter) const;
  std::string GetVector2AsString(std::string_view parameter) const;
  std::string GetVector3AsString(std::string_view parameter) const;
  std::string GetVector4AsString(std::string_view parameter) const;
  std::string GetFloatAsString(std::string_view parameter) const;
  std::string GetIntAsString(std::string_view parameter) const;
  std::string GetBoolAsString(std::string_view parameter) const;
  std::string GetString(std::string_view parameter) const;

 protected:
  template <class T> using Values = std::map<std::string, T, std::less<>>;

  template <class T>
  bool Set(Values<T>& values, const std::string& parameter, T value) {
    values.insert_or_assign(parameter, std::move(value));
    SetCanceled(true);
    return true;
  }

  Values<Color> colorParams_;
  Values<Vec4> vectorParams_;  // shorter ones end in zeros
  Values<float> floatParams_;
  Values<bool> boolParams_;
  Values<std::string> stringParams_;
  Values<int> intParams_;
  std::shared_ptr<SharedCancelStateObject> canceled_ = std::make_shared<SharedCancelStateObject>();
};

std::string ColorToString(const Color& color);  // "1,0.5,0,1"
std::string Vector2ToString(Vec4 vector);
std::string Vector3ToString(Vec4 vector);
std::string Vector4ToString(Vec4 vector);

}  // namespace Tovani::Kru
