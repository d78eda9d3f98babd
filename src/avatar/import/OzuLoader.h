#pragma once
#include "avatar/components/OzuRootComponent.h"
#include "engine/data/Shader.h"
#include "engine/loop/Routine.h"
#include "formats/ozu/OzuBundle.h"

namespace Tovani::Ozu {

// A package that somebody reads and frees himself, apart from those that AssetOzuManager keeps for all; or a colour or a face shape,
// which need none. The class also says which shaders the avatar's materials get; another name counts from the next import on.
class OzuLoader {
 public:
  static inline std::string DefaultShader, DefaultHairShader, DefaultFaceShader, DefaultUpperLimbsShader, DefaultLowerLimbsShader,
      DefaultSkinShader, DefaultEyeShader, DefaultEyeLashShader, DefaultEyeLensShader;
  static void InitDefaultShadersLit();  // all but the lens, as they are before anybody names others

  static const Shader* GetOrCreateShader(const std::string& name) { return Shader::Find(name); }  // null when there is none of that name

  // Each of them takes the driver a while, which nobody should see when she appears.
  static void PrewarmShaders() { PrewarmDefaultShaders(); }
  static void PrewarmDefaultShaders();
  static Routine PrewarmShader_Enumerator();  // some in each frame

  explicit OzuLoader(std::string filePath) : Bundle(std::move(filePath)) { Bundle.DefaultTextures = true; }
  // For a type of JSON products: "skin_color" with r, g and b, or "face_shape" with its channels. Throws for any other.
  OzuLoader(const std::string& type, const MapIgnoringCase<float>& properties);
  OzuLoader(const OzuLoader&) = delete;
  ~OzuLoader();  // what it has imported goes with it

  OzuBundle Bundle;
  Ref<OzuRootComponent> OzuComponent;  // inactive until somebody shows it; none when there is nothing to see
  std::optional<MapIgnoringCase<float>> FaceShape;

  // From the mirror. Both are false when the package isn't there.
  bool Preload();  // only reads it, as far as the bundle's options want it
  bool Load();
  Routine LoadRoutine();  // the same while the game goes on; the loader must outlive it

  // Before Load().
  void CloneFrom(const OzuLoader& source);                  // what that one has read, but not its make-up
  void ImportDecompressedTextures(const OzuLoader& other);  // its pictures, for a shape that has none or others

 private:
  bool isImported_ = false;
  static inline const bool areShadersNamed_ = (InitDefaultShadersLit(), true);
};

}  // namespace Tovani::Ozu
