#include <GLES3/gl3.h>
#include <gmock/gmock.h>

#include <random>

#include "engine/data/PixelDecoder.h"
#include "engine/data/Texture.h"
#include "engine/graphics/RenderTarget.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Shaders.h"

namespace {

// Lets the driver decode a texture and reads its pixels back.
class DriverDecoder {
 public:
  Picture Decode(GLenum format, int width, int height, const Bytes& data) {
    const RenderTarget target(width, height);
    GLuint texture = 0;
    glActiveTexture(GL_TEXTURE0);
    glGenTextures(1, &texture);
    glBindTexture(GL_TEXTURE_2D, texture);
    glCompressedTexImage2D(GL_TEXTURE_2D, 0, format, width, height, 0, GLsizei(data.size()), data.data());
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    glUseProgram(program_);
    glViewport(0, 0, width, height);
    glDrawArrays(GL_TRIANGLES, 0, 3);
    glDeleteTextures(1, &texture);
    EXPECT_EQ(glGetError(), GLenum(GL_NO_ERROR));
    return target.Read();
  }

 private:
  Renderer& renderer_ = Renderer::Current();  // its driver
  GLuint program_ = BuildProgram(
      "void main() { gl_Position = vec4(gl_VertexID == 1 ? 3.0 : -1.0, gl_VertexID == 2 ? 3.0 : -1.0, 0.0, 1.0); }",
      R"(precision highp float;
         uniform highp sampler2D picture;
         out vec4 color;
         void main() { color = texelFetch(picture, ivec2(gl_FragCoord.xy), 0); })");
};

struct Format {
  const char* name;
  TextureFormat format;
  GLenum driver;
  int mostDifference = 0;
};

constexpr Format Formats[] = {{"first version", TextureFormat::ETC1_RGB, GL_COMPRESSED_RGB8_ETC2},
                              {"colours", TextureFormat::ETC2_RGB, GL_COMPRESSED_RGB8_ETC2},
                              {"colours with holes", TextureFormat::ETC2_RGBA1, GL_COMPRESSED_RGB8_PUNCHTHROUGH_ALPHA1_ETC2},
                              {"colours and alpha", TextureFormat::ETC2_RGBA8, GL_COMPRESSED_RGBA8_ETC2_EAC},
                              {"one fine channel", TextureFormat::EAC_R, GL_COMPRESSED_R11_EAC},
                              {"two fine channels", TextureFormat::EAC_RG, GL_COMPRESSED_RG11_EAC},
                              {"desktop colours", TextureFormat::BC1, 0x83F1, 2},
                              {"desktop colours and alpha", TextureFormat::BC3, 0x83F3, 2}};

int MostDifference(const Picture& a, const Picture& b) {
  int most = 0;
  for (std::size_t i = 0; i < a.pixels.size(); ++i) most = std::max(most, std::abs(a.pixels[i] - b.pixels[i]));
  return most;
}

// Random blocks take every kind there is: a step that leaves its range, which marks the rarer kinds, comes up all the time.
// The desktop formats leave the last bit to the driver.
TEST(DecodePixels, GivesTheDriversVeryPixels) {
  DriverDecoder driver;
  std::mt19937 random;
  for (const auto& [name, format, driverFormat, mostDifference] : Formats) {
    for (const auto& [width, height] : {std::pair(1024, 512), std::pair(250, 7), std::pair(1, 2)}) {
      Bytes data(BytesFor(format, width, height));
      for (std::uint8_t& byte : data) byte = std::uint8_t(random());
      const Picture ours = DecodePixels(format, width, height, data), theirs = driver.Decode(driverFormat, width, height, data);
      EXPECT_LE(MostDifference(ours, theirs), mostDifference) << name << ", " << width << " x " << height;
    }
  }
}

TEST(DecodePixels, ReadsPlainPixelsOfEveryLayout) {
  const Bytes red{255, 0, 0, 255};
  EXPECT_EQ(DecodePixels(TextureFormat::RGBA32, 1, 1, red).pixels, red);
  EXPECT_EQ(DecodePixels(TextureFormat::ARGB32, 1, 1, Bytes{255, 255, 0, 0}).pixels, red);
  EXPECT_EQ(DecodePixels(TextureFormat::RGB24, 1, 1, Bytes{255, 0, 0}).pixels, red);
  EXPECT_EQ(DecodePixels(TextureFormat::RGB565, 1, 1, Bytes{0, 0xF8}).pixels, red);
}

TEST(DecodePixels, RefusesDataThatIsTooShort) {
  EXPECT_THROW(DecodePixels(TextureFormat::ETC2_RGBA8, 5, 4, Bytes(31)), std::runtime_error);
  EXPECT_THROW(DecodePixels(TextureFormat::ETC2_RGB, 0, 4, Bytes(64)), std::runtime_error);
  EXPECT_THROW(DecodePixels(TextureFormat::Unknown, 4, 4, Bytes(64)), std::runtime_error);
}

}  // namespace
