#include "formats/kru/BlendParameters.h"

#include "base/Format.h"
#include "formats/kru/NumberText.h"

namespace Tovani::Kru {

BlendParameters::BlendParameters(const BlendParameters& other)
    : colorParams_(other.colorParams_), vectorParams_(other.vectorParams_), floatParams_(other.floatParams_),
      boolParams_(other.boolParams_), stringParams_(other.stringParams_), intParams_(other.intParams_) {
  SetCanceled(other.Canceled());
}

namespace {

std::string Joined(std::initializer_list<float> numbers) {
  std::string text;
  for (const float number : numbers) text += (text.empty() ? "" : ",") + FloatToString(number);
  return text;
}

template <class Values>
auto ValueOr(const Values& values, std::string_view parameter, typename Values::mapped_type missing) {
  const auto found = values.find(parameter);
  return found == values.end() ? missing : found->second;
}

}  // namespace

std::string ColorToString(const Color& color) { return Joined({color.r, color.g, color.b, color.a}); }
std::string Vector2ToString(Vec4 vector) { return Joined({vector.x, vector.y}); }
std::string Vector3ToString(Vec4 vector) { return Joined({vector.x, vector.y, vector.z}); }
std::string Vector4ToString(Vec4 vector) { return Joined({vector.x, vector.y, vector.z, vector.w}); }

std::string BlendParameters::GetColorAsString(std::string_view parameter) const {
  return ColorToString(ValueOr(colorParams_, parameter, {}));
}
std::string BlendParameters::GetVector2AsString(std::string_view parameter) const {
  return Vector2ToString(ValueOr(vectorParams_, parameter, {}));
}
std::string BlendParameters::GetVector3AsString(std::string_view parameter) const {
  return Vector3ToString(ValueOr(vectorParams_, parameter, {}));
}
std::string BlendParameters::GetVector4AsString(std::string_view parameter) const {
  return Vector4ToString(ValueOr(vectorParams_, parameter, {}));
}
std::string BlendParameters::GetFloatAsString(std::string_view parameter) const {
  return FloatToString(ValueOr(floatParams_, parameter, 0));
}
std::string BlendParameters::GetIntAsString(std::string_view parameter) const { return ToText(ValueOr(intParams_, parameter, 0)); }
std::string BlendParameters::GetBoolAsString(std::string_view parameter) const {
  return ToText(ValueOr(boolParams_, parameter, false));
}
std::string BlendParameters::GetString(std::string_view parameter) const { return ValueOr(stringParams_, parameter, {}); }

}  // namespace Tovani::Kru
