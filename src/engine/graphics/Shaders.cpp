#include "engine/graphics/Shaders.h"

#include <GLES3/gl3.h>

#include <array>
#include <stdexcept>
#include <string>

namespace {

// Throws the driver's own words when a shader or a program didn't become what it should.
void Check(GLuint made, GLenum status, decltype(&glGetShaderiv) ask, decltype(&glGetShaderInfoLog) readLog) {
  GLint isFine = 0;
  ask(made, status, &isFine);
  if (isFine) return;
  std::array<char, 2000> words{};
  readLog(made, GLsizei(words.size()), nullptr, words.data());
  throw std::runtime_error(std::string("the driver refuses a shader: ") + words.data());
}

GLuint Compile(GLenum kind, std::string_view source) {
  const GLuint shader = glCreateShader(kind);
  const std::string whole = "#version 300 es\n" + std::string(source);
  const char* text = whole.c_str();
  glShaderSource(shader, 1, &text, nullptr);
  glCompileShader(shader);
  Check(shader, GL_COMPILE_STATUS, glGetShaderiv, glGetShaderInfoLog);
  return shader;
}

}  // namespace

unsigned BuildProgram(std::string_view vertexShader, std::string_view fragmentShader) {
  const GLuint program = glCreateProgram();
  const GLuint parts[] = {Compile(GL_VERTEX_SHADER, vertexShader), Compile(GL_FRAGMENT_SHADER, fragmentShader)};
  for (GLuint part : parts) glAttachShader(program, part);
  glLinkProgram(program);
  for (GLuint part : parts) glDeleteShader(part);
  Check(program, GL_LINK_STATUS, glGetProgramiv, glGetProgramInfoLog);
  return program;
}

constexpr std::string_view InterfaceVertexShader = R"(precision highp float;
layout(location = 0) in vec2 position;
layout(location = 1) in vec4 placeIn;
layout(location = 2) in vec4 tintIn;
layout(location = 3) in uint shape;

uniform vec2 canvas;
uniform highp sampler2D shapes;  // 12 texels each, see struct Shape

out vec4 place;   // from the shape's centre, and in the texture
out vec2 inClip;  // from the centre of the rounded clip
out vec4 tint;
flat out vec4 kind, sizes, corners, from, middle, to, outline, edges, more, clipCorners;
flat out vec2 clipHalf;

vec4 Part(int index) {
  int first = int(shape) * 12 + index;
  return texelFetch(shapes, ivec2(first % 768, first / 768), 0);
}

void main() {
  gl_Position = vec4(position / canvas * 2.0 - 1.0, 0.0, 1.0);
  place = placeIn;
  tint = tintIn;
  kind = Part(0);
  sizes = Part(1);
  corners = Part(2);
  from = Part(3);
  middle = Part(4);
  to = Part(5);
  outline = Part(6);
  edges = Part(7);
  more = Part(8);
  vec4 clipAxes = Part(9), clipRest = Part(10);
  inClip = clipAxes.xy * position.x + clipAxes.zw * position.y + clipRest.xy;
  clipHalf = clipRest.zw;
  clipCorners = Part(11);
}
)";

constexpr std::string_view InterfaceFragmentShader = R"(precision highp float;
precision highp int;
uniform sampler2D picture;
uniform sampler2D letters;

in vec4 place;
in vec2 inClip;
in vec4 tint;
flat in vec4 kind, sizes, corners, from, middle, to, outline, edges, more, clipCorners;
flat in vec2 clipHalf;
out vec4 color;

// How far outside a box with round corners a point lies.
float Outside(vec2 at, vec2 halfSize, vec4 radii) {
  vec2 side = at.x > 0.0 ? radii.yz : radii.xw;
  float radius = at.y > 0.0 ? side.x : side.y;
  vec2 beyond = abs(at) - halfSize + radius;
  return min(max(beyond.x, beyond.y), 0.0) + length(max(beyond, 0.0)) - radius;
}

float PixelSize(vec2 at) { return max(1e-6, length(vec2(dFdx(at.x), dFdy(at.x)))); }
float Covered(float outside, float pixel) { return clamp(0.5 - outside / pixel, 0.0, 1.0); }

// Long gradients between light colours would show steps; a grain far finer than one shade hides them.
vec3 Grain() {
  float noise = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));
  return vec3(from == to ? 0.0 : (noise - 0.5) / 255.0);
}

vec4 Gradient(vec2 at) {
  float along = clamp(dot(at, sizes.zw) + 0.5, 0.0, 1.0) * 2.0;
  vec4 mixed = along < 1.0 ? mix(from, middle, along) : mix(middle, to, along - 1.0);
  return vec4(mixed.rgb + Grain() * mixed.a, mixed.a);
}

// A normal distribution's edge, as a wide blur would leave it; the corners grow rounder with it.
float Shade(vec2 at) {
  float soft = kind.z * 0.5;
  vec2 halfSize = sizes.xy + more.w;
  vec4 radii = min(max(corners + more.w, vec4(soft * 1.3)), vec4(min(halfSize.x, halfSize.y)));
  return 1.0 / (1.0 + exp(clamp(Outside(at - sizes.zw, halfSize, radii) * 1.7 / soft, -30.0, 30.0)));
}

vec4 Lit(vec4 texel, vec2 at) {
  float grey = dot(texel.rgb, vec3(0.299, 0.587, 0.114));
  texel.rgb = mix(texel.rgb, vec3(grey), kind.w) * from.rgb;
  texel.a *= from.a;
  vec2 part = at / sizes.xy;  // the band leans, and starts and ends outside
  float band = 1.0 - abs(part.x + part.y * 0.35 - (more.z * 3.4 - 1.7)) / 0.3;
  return more.z < 0.0 ? texel : texel + vec4(vec3(max(band, 0.0) * 0.4 * texel.a), 0.0);
}

void main() {
  vec2 at = place.xy;
  float pixel = PixelSize(at), clipPixel = PixelSize(inClip);
  float outside = Outside(at, sizes.xy, corners);
  float covered = Covered(outside, pixel);
  color = vec4(0.0);

#ifdef SHAPES
  if (kind.x < 0.5) {
    vec4 rim = outline * (kind.y > 0.0 ? Covered(-outside - kind.y, pixel) : 0.0);
    color = Gradient(at) * (1.0 - rim.a) + rim;
  } else if (kind.x < 1.5) {
    color = from * Shade(at);
    covered = 1.0 - covered;
  }
#endif
#ifdef TEXTURES
  vec4 texel = texture(picture, place.zw, -0.5);
  float letter = texture(letters, place.zw).r;
  if (kind.x > 2.5) {
    color = Lit(texel, at);
  } else if (kind.x > 1.5) {
    color = vec4(letter);
  }
#endif
  float first = dot(at, edges.xy) + more.x, second = dot(at, edges.zw) + more.x;
  covered *= Covered(-(more.y > 0.5 ? max(first, second) : min(first, second)), pixel);
  color *= tint * covered * Covered(Outside(inClip, clipHalf, clipCorners), clipPixel);
}
)";
