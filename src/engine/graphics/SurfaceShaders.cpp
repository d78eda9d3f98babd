#include "engine/graphics/Shaders.h"

// Without lights in the scene all light is fixed to the camera: a key from above on the left, a weaker one from the right, and the
// sky. Colours are squared before they are lit, and the root of the result is shown, which is near enough to what screens do with them.

constexpr std::string_view SurfaceVertexShader = R"(precision highp float;
layout(location = 0) in vec3 position;  // both before the camera, which looks along z
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 texturePlace;
layout(location = 3) in vec2 stuff;  // how much of the sky is hidden; velvet -1, matte 0, skin .3, lips .5, satin 1, hair 2

uniform mat4 projection;

out vec2 uv;
out vec3 facing;  // x to the right, y up, z towards the viewer
out vec3 open;    // how much of the light from all around arrives
out vec4 takes;   // skin; broad highlight; small highlight; the band of hair, or velvet below 0
#if defined(RELIEF) || defined(LIT)
out vec3 spot;  // where it is, in the same directions
#endif

void main() {
  gl_Position = projection * vec4(position, 1.0);
  facing = normalize(vec3(normal.xy, -normal.z) + vec3(0.0, 0.0, 1e-6));
  uv = texturePlace;
#if defined(RELIEF) || defined(LIT)
  spot = vec3(position.xy, -position.z);
#endif
  float sheen = stuff.y, sky = 1.0 - stuff.x;
  float skin = clamp(1.0 - abs(sheen - 0.4) * 5.0 + 0.6, 0.0, 1.0);
  float satin = clamp(1.0 - abs(sheen - 1.0) * 2.0, 0.0, 1.0);
  float lips = clamp((sheen - 0.3) * 5.0, 0.0, 1.0) * skin;
  open = mix(vec3(mix(0.45, 1.0, sky)), pow(vec3(mix(0.22, 1.0, sky)), vec3(0.50, 0.80, 0.85)), skin);
  takes = vec4(skin, satin * 0.9 + skin * 0.05 + lips * 0.1, satin * 0.35 + lips * 0.22,
               clamp(sheen - 1.0, 0.0, 1.0) + clamp(sheen, -1.0, 0.0));
}
)";

constexpr std::string_view SurfaceFragmentShader = R"(precision highp float;
in vec2 uv;
in vec3 facing;
in vec3 open;
in vec4 takes;
out vec4 result;

uniform vec4 color;
uniform vec2 kept;  // from which alpha on, and up to which
uniform vec4 mainPlace, secondPlace, thirdPlace;  // scale and offset
uniform sampler2D mainPicture, secondPicture, thirdPicture;

vec2 In(vec4 place) { return uv * place.xy + place.zw; }

#if defined(RELIEF) || defined(LIT)
in vec3 spot;
#endif

#ifdef LIT
uniform vec4 lampPlaces[2], lampCones[2];  // key and fill, see DrawnLight
uniform vec3 brightness;                   // key, fill and all around

vec3 Towards(int lamp) { return normalize(lampPlaces[lamp].xyz - spot * lampPlaces[lamp].w); }
float Power(int lamp) {
  float edge = lampCones[lamp].w, inside = dot(-Towards(lamp), lampCones[lamp].xyz);
  return edge < -0.99 ? brightness[lamp] : brightness[lamp] * smoothstep(edge, mix(edge, 1.0, 0.3), inside);
}
#else
const vec3 Key = vec3(-0.3586, 0.5976, 0.7171), Fill = vec3(0.7714, 0.2143, 0.6), Half = vec3(-0.1935, 0.3225, 0.9266);
#endif

#ifdef RELIEF
uniform sampler2D reliefPicture;
uniform vec4 reliefPlace;

// Which way the picture lies on the surface follows from how both change from one pixel to the next.
vec3 Leaning(vec3 n) {
  vec3 right = dFdx(spot), up = dFdy(spot), a = cross(up, n), b = cross(n, right);
  vec2 uvRight = dFdx(uv), uvUp = dFdy(uv);
  vec3 alongX = a * uvRight.x + b * uvUp.x, alongY = a * uvRight.y + b * uvUp.y;
  float size = inversesqrt(max(max(dot(alongX, alongX), dot(alongY, alongY)), 1e-30));
  vec2 lean = texture(reliefPicture, In(reliefPlace)).ag * 2.0 - 1.0;
  return normalize(n + (alongX * lean.x + alongY * lean.y) * size * sign(dot(right, a)));
}
#endif

vec3 Lit(vec3 shown) {
  vec3 albedo = shown * shown, n = normalize(gl_FrontFacing ? facing : -facing);
#ifdef RELIEF
  n = Leaning(n);
#endif
#ifdef LIT
  vec3 Key = Towards(0), Fill = Towards(1), Half = normalize(Key + vec3(0.0, 0.0, 1.0));
#endif
  // Light runs on under the skin, red the farthest.
  vec3 wrap = mix(vec3(0.58, 0.57, 0.57), vec3(0.72, 0.54, 0.48), takes.x);
  vec3 key = clamp((dot(n, Key) + wrap) / (1.0 + wrap), 0.0, 1.0);
  vec3 fill = vec3(0.32, 0.30, 0.34) * (dot(n, Fill) * 0.5 + 0.5), sky = vec3(0.40, 0.38, 0.39) * (n.y * 0.4 + 0.6);
  vec3 reflector = takes.x * vec3(0.40, 0.40, 0.42) * (dot(n, Fill) * 0.3 + 0.7);  // for her face
  vec3 rest = vec3(0.12, 0.10, 0.10);
#ifdef LIT
  key *= sqrt(Power(0));
  fill *= Power(1), reflector *= Power(1), sky *= brightness.z, rest *= brightness.z;
#endif
  vec3 around = fill + sky + rest;
  vec3 light = vec3(1.00, 0.96, 0.93) * key * key * (open * 0.4 + 0.6) + around * open * (0.85 + 0.15 * takes.x);
  light += reflector;
  float edge = 1.0 - max(n.z, 0.0);  // velvet drinks the light, but for its rim
  light *= 1.0 - max(-takes.w, 0.0) * (0.5 - edge * edge);

  float near = max(dot(n, Half), 0.0), n2 = near * near, n4 = n2 * n2, n8 = n4 * n4, n16 = n8 * n8;
  // Hair shines where it turns from up to sideways. That fades out slowly on all sides: any end of it would be a line around her head.
  float ring = n.y + (shown.g - 0.5) * 0.6 - 0.55, band = max(0.0, 1.0 - ring * ring * 3.5), band2 = band * band;
  float shine = takes.y * n16 + takes.z * n16 * n16 * n16 + max(takes.w, 0.0) * band2 * band2 * n4;
#ifdef LIT
  shine *= Power(0);
#endif
  vec3 sum = albedo * light + (albedo * 1.2 + 0.03) * shine * open;
  return sqrt(sum / (1.0 + max(sum - 0.6, 0.0) * 0.58));
}

void main() {
  vec4 texel = texture(mainPicture, In(mainPlace));
#if defined(CUTOUT) || defined(BLENDED)
  // These come multiplied by their alpha, so that clear texels lend no colour to their neighbours.
  texel.rgb /= max(texel.a, 0.004);
  texel *= color;
#ifdef ALPHA
  texel.a *= texture(secondPicture, In(secondPlace)).g;
#endif
#ifdef SMOOTH  // edges are sharp, but where hair begins and ends it is thin
  float edge = clamp((texel.a - kept.x) / max(fwidth(texel.a), 0.001) + 0.5, 0.0, 1.0);
  texel.a = mix(edge, min(texel.a * 2.0, 1.0), clamp(takes.w, 0.0, 1.0));
  if (texel.a <= 0.0) discard;
#else
  if (texel.a < kept.x || texel.a >= kept.y) discard;
#endif
#ifdef BLENDED
  result = vec4(Lit(texel.rgb), 1.0) * texel.a;
#elif defined(SMOOTH)
  result = vec4(Lit(texel.rgb), texel.a);
#else
  result = vec4(Lit(texel.rgb), 1.0);
#endif
#elif defined(EYE)
  vec4 pupil = texture(secondPicture, In(secondPlace)), lens = texture(thirdPicture, In(thirdPlace));
  vec3 eye = texel.rgb * color.rgb * (1.0 - pupil.a) + pupil.rgb;
  eye = eye * (1.0 - lens.a) + lens.rgb;
#ifdef LIT
  result = vec4(eye * (0.44 * brightness.z + Power(0) * (0.40 + 0.26 * clamp(dot(normalize(facing), Towards(0)), 0.0, 1.0))), 1.0);
#else
  result = vec4(eye * (0.84 + 0.26 * clamp(dot(normalize(facing), vec3(-0.2798, 0.4663, 0.8393)), 0.0, 1.0)), 1.0);
#endif
#elif defined(LIGHTMAPPED)
  result = vec4(texel.rgb * color.rgb * texture(secondPicture, In(secondPlace)).rgb, 1.0);
#else
  result = vec4(Lit(texel.rgb * color.rgb), 1.0);
#endif
}
)";
