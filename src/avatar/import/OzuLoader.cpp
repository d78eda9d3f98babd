#include "avatar/import/OzuLoader.h"

#include "avatar/import/OzuAssetImporter.h"
#include "formats/ozu/AssetTypes.h"
#include "shell/ResourcesManager.h"

namespace Tovani::Ozu {

OzuLoader::OzuLoader(const std::string& type, const MapIgnoringCase<float>& properties) : Bundle(type) {
  const auto part = [&](const char* name) {
    const float* value = properties.Find(name);
    return value ? *value : 0;
  };
  if (type == JsonType::FaceShape) {
    FaceShape = properties;
  } else {
    Bundle.MaterialCustomizer = std::make_shared<MaterialCustomizer>();
    Bundle.MaterialCustomizer->AddColor(type, part("r"), part("g"), part("b"), 1);
  }
  Bundle.Loaded = true;
}

OzuLoader::~OzuLoader() {
  if (OzuComponent) OzuComponent->Owner().DestroyLater();
}

bool OzuLoader::Load() {
  if (Bundle.Loaded) return true;
  const auto stream = ResourcesManager::GetStream(Bundle.FilePath);
  if (!stream) return false;
  Bundle.Preload(*stream);
  OzuAssetImporter importer;
  importer.Import(Bundle);
  OzuComponent = importer.OzuComponent;
  return true;
}

}  // namespace Tovani::Ozu
