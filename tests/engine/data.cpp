#include <gtest/gtest.h>

#include "engine/data/AnimationClip.h"
#include "engine/data/Material.h"
#include "engine/data/Mesh.h"
#include "engine/data/Skinning.h"

namespace {

TEST(Curves, AreSmoothBetweenTheirKeysAndStillOutside) {
  const Curve eased{{{0, 0}, {2, 10}}};
  EXPECT_EQ(eased.At(-1), 0);
  EXPECT_EQ(eased.At(1), 5);
  EXPECT_LT(eased.At(0.5f), 2) << "no slope at the keys: it eases in";
  EXPECT_EQ(eased.At(9), 10);
  EXPECT_EQ(Curve().At(1), 0);

  Curve line{{{0, 0}, {1, 1}, {3, 7}}};
  line.SmoothTangents(0);
  line.SmoothTangents(1);
  EXPECT_EQ(line.Keys[0].outTangent, 1);
  EXPECT_EQ(line.Keys[1].inTangent, 2) << "the mean of 1 and 3";
}

TEST(Clips, KnowTheirPropertiesAndTheirLength) {
  AnimationClip clip;
  EXPECT_TRUE(clip.SetCurve("Bip01/Spine", "localRotation.w", Curve{{{0, 1}, {2.5f, 1}}}));
  EXPECT_TRUE(clip.SetCurve("Bip01/Spine", "localScale.z", Curve{{{0, 1}, {1, 1}}}));
  for (const char* unknown : {"localPosition.w", "uOffset", "localScale.", "localScale.xy"})
    EXPECT_FALSE(clip.SetCurve("Bip01", unknown, Curve{{{9, 1}}})) << unknown;
  ASSERT_EQ(clip.Tracks().size(), 1u);
  EXPECT_EQ(clip.Length(), 2.5f);
}

TEST(Meshes, RefuseWhatDoesNotFit) {
  Mesh mesh;
  ASSERT_TRUE(mesh.SetVertices({{0, 0}, {1, 0}, {0, 2}}));
  EXPECT_FALSE(mesh.SetNormals({{0, 0, 1}}));
  EXPECT_FALSE(mesh.SetTriangles({0, 1, 3}));
  EXPECT_FALSE(mesh.SetTriangles({0, -1, 2}));
  EXPECT_FALSE(mesh.SetTriangles({0, 1}));
  ASSERT_TRUE(mesh.SetTriangles({0, 1, 2}));
  EXPECT_FALSE(mesh.SetVertices({{0, 0}})) << "the triangle needs three";
  mesh.RecalculateBounds();
  EXPECT_EQ(mesh.Bounds().high, Vec3(1, 2));

  const auto copy = mesh.Copy();
  mesh.Destroy();
  EXPECT_FALSE(mesh.IsLive());
  EXPECT_TRUE(mesh.Vertices().empty());
  EXPECT_TRUE(IsLive(copy));
  EXPECT_EQ(copy->Triangles(), std::vector({0, 1, 2}));
}

TEST(Materials, HoldWhatTheirShaderKnows) {
  Material garment(Shader::Find("Transparent/Cutout/Diffuse TwoSided"));
  EXPECT_EQ(garment.GetColor("_Color"), Color());
  EXPECT_EQ(garment.DrawingOrder(), 2450);
  garment.SetFloat("_Cutoff", 0.25f);
  garment.SetFloat("_AlphaTestRef", 0.95f);
  EXPECT_FALSE(garment.Has("_AlphaTestRef"));
  EXPECT_EQ(garment.GetFloat("_AlphaTestRef"), 0);

  garment.SetTextureScale("_MainTex", {2, 1});
  const auto silk = Texture::Create(4, 4);
  garment.SetTexture("_MainTex", silk);
  EXPECT_EQ(garment.GetPlacedTexture("_MainTex").scale, Vec2(2, 1));
  EXPECT_EQ(garment.GetTexture("_MainTex"), silk);

  garment.Shader = Shader::Find("Diffuse");
  EXPECT_FALSE(garment.Has("_Cutoff"));
  EXPECT_EQ(garment.GetTexture("_MainTex"), silk);
  silk->Destroy();
  EXPECT_EQ(garment.GetTexture("_MainTex"), nullptr);
  EXPECT_EQ(Shader::Find("no such shader"), nullptr);
}

TEST(Skinning, MovesVerticesWithTheirBones) {
  Mesh sleeve;
  sleeve.SetVertices({{0, 0}, {1, 0}, {2, 0}, {3, 0}, {2, 0}});
  sleeve.SetNormals(std::vector<Vec3>(5, {0, 1}));
  sleeve.SetBoneWeights({{{0}, {1}}, {{0, 1}, {0.5f, 0.5f}}, {{1}, {1}}, {{7}, {1}}, {{1}, {0.5f}}});
  const Matrix4 still, turned = Matrix4::Of({0, 4}, Quaternion::FromAxis({0, 0, 1}, 90), {1, 1, 1});
  const auto posed = Posed(sleeve, std::array{still, turned});
  EXPECT_EQ(posed->Vertices()[0], Vec3(0, 0));
  EXPECT_NEAR(posed->Vertices()[1].y, 2.5f, 1e-5) << "half way between (1, 0) and (0, 5)";
  EXPECT_NEAR(posed->Vertices()[2].y, 6, 1e-5);
  EXPECT_NEAR(posed->Normals()[2].x, -1, 1e-5);
  EXPECT_EQ(posed->Vertices()[3], Vec3(3, 0)) << "a bone that isn't there";
  EXPECT_NEAR(posed->Vertices()[4].y, 6, 1e-5) << "its other bone was lost: this one has all the say";
}

TEST(Textures, KeepThePlainFormatsThatTheyHave) {
  Picture pixel(1, 1);
  pixel.pixels = {255, 130, 8, 64};
  const Bytes opaque{255, 130, 8, 255};
  for (const auto& [format, read] : {std::pair(TextureFormat::RGB24, opaque), {TextureFormat::RGB565, opaque},
                                     {TextureFormat::ARGB32, pixel.pixels}, {TextureFormat::RGBA32, pixel.pixels}}) {
    const auto texture = Texture::Create(4, 4, format);
    texture->SetPicture(pixel);
    EXPECT_EQ(texture->Format(), format);
    EXPECT_EQ(texture->ToPicture().pixels, read) << int(format);
  }
  const auto compressed = Texture::Create(4, 4, TextureFormat::ETC2_RGB);
  compressed->SetPicture(pixel);
  EXPECT_EQ(compressed->Format(), TextureFormat::RGBA32);
}

TEST(Pictures, KeepSoftLightSmoothInSmallFiles) {
  Picture wall(64, 64);
  for (int i = 0; i < 64 * 64; ++i) std::fill_n(wall.At(i % 64, i / 64), 4, std::uint8_t(200 + (i % 64 + i / 64) / 8));
  const Picture read = DecodePicture(EncodeJpeg(wall, 20)).value();
  for (int i = 0; i < 64 * 64; ++i) EXPECT_NEAR(*read.At(i % 64, i / 64), *wall.At(i % 64, i / 64), 2);
}

}  // namespace
