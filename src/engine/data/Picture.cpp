#include "engine/data/Picture.h"

#include <cstdio>
#include <cstring>

#include <jpeglib.h>
#include <png.h>

#include <algorithm>
#include <csetjmp>
#include <stdexcept>

namespace {

std::optional<Picture> DecodePng(std::span<const std::uint8_t> data, std::int64_t mostPixels) {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  if (!png_image_begin_read_from_memory(&image, data.data(), data.size())) return std::nullopt;
  std::optional<Picture> picture;
  if (std::int64_t(image.width) * image.height <= mostPixels) {
    image.format = PNG_FORMAT_RGBA;
    picture.emplace(int(image.width), int(image.height));
    if (!png_image_finish_read(&image, nullptr, picture->pixels.data(), -int(image.width) * 4, nullptr)) picture.reset();
  }
  png_image_free(&image);
  return picture;
}

struct JpegFailure {
  jpeg_error_mgr manager;
  std::jmp_buf jump;
};

void LeaveJpeg(j_common_ptr info) { std::longjmp(reinterpret_cast<JpegFailure*>(info->err)->jump, 1); }

void Prepare(JpegFailure& failure) {
  jpeg_std_error(&failure.manager);
  failure.manager.error_exit = LeaveJpeg;
  failure.manager.output_message = [](j_common_ptr) {};
}

// No object with a destructor may live in the frames that the jump leaves, so the picture belongs to the caller.
bool ReadJpeg(std::span<const std::uint8_t> data, std::int64_t mostPixels, Picture& picture) {
  jpeg_decompress_struct jpeg;
  JpegFailure failure;
  jpeg.err = &failure.manager;
  Prepare(failure);
  if (setjmp(failure.jump)) {
    jpeg_destroy_decompress(&jpeg);
    return false;
  }
  jpeg_create_decompress(&jpeg);
  jpeg_mem_src(&jpeg, data.data(), data.size());
  jpeg_read_header(&jpeg, TRUE);
  if (std::int64_t(jpeg.image_width) * jpeg.image_height > mostPixels) {
    jpeg_destroy_decompress(&jpeg);
    return false;
  }
  jpeg.out_color_space = JCS_EXT_RGBA;
  jpeg_start_decompress(&jpeg);
  picture = Picture(int(jpeg.output_width), int(jpeg.output_height));
  while (jpeg.output_scanline < jpeg.output_height) {
    JSAMPROW row = picture.At(0, picture.height - 1 - int(jpeg.output_scanline));
    jpeg_read_scanlines(&jpeg, &row, 1);
  }
  jpeg_finish_decompress(&jpeg);
  jpeg_destroy_decompress(&jpeg);
  return true;
}

// The two rows or columns between which a scaled one lies, and how much the second counts.
struct Between {
  int first, second;
  float part;

  Between(int at, int size, int oldSize) {
    const float place = std::clamp((float(at) + 0.5f) * float(oldSize) / float(size) - 0.5f, 0.f, float(oldSize - 1));
    first = int(place);
    second = std::min(first + 1, oldSize - 1);
    part = place - float(first);
  }
};

// Clear pixels lend no colour to their neighbours.
void Mix(const std::uint8_t* const (&pixels)[4], const float (&parts)[4], std::uint8_t* mixed) {
  float sums[4] = {}, plain[4] = {};
  for (int i = 0; i < 4; ++i) {
    for (int channel = 0; channel < 3; ++channel) {
      sums[channel] += parts[i] * float(pixels[i][channel]) * float(pixels[i][3]);
      plain[channel] += parts[i] * float(pixels[i][channel]);
    }
    sums[3] += parts[i] * float(pixels[i][3]);
  }
  for (int channel = 0; channel < 3; ++channel)
    mixed[channel] = std::uint8_t((sums[3] > 0 ? sums[channel] / sums[3] : plain[channel]) + 0.5f);
  mixed[3] = std::uint8_t(sums[3] + 0.5f);
}

}  // namespace

Picture Scaled(const Picture& picture, int width, int height) {
  Picture scaled(width, height);
  for (int y = 0; y < height; ++y) {
    const Between rows(y, height, picture.height);
    for (int x = 0; x < width; ++x) {
      const Between columns(x, width, picture.width);
      const float right = columns.part, up = rows.part;
      Mix({picture.At(columns.first, rows.first), picture.At(columns.second, rows.first), picture.At(columns.first, rows.second),
           picture.At(columns.second, rows.second)},
          {(1 - right) * (1 - up), right * (1 - up), (1 - right) * up, right * up}, scaled.At(x, y));
    }
  }
  return scaled;
}

std::optional<Picture> DecodePicture(std::span<const std::uint8_t> data, std::int64_t mostPixels) {
  if (data.size() > 8 && std::memcmp(data.data(), "\x89PNG", 4) == 0) return DecodePng(data, mostPixels);
  if (data.size() < 4 || data[0] != 0xFF || data[1] != 0xD8) return std::nullopt;
  Picture picture;
  if (!ReadJpeg(data, mostPixels, picture)) return std::nullopt;
  return picture;
}

Bytes EncodePng(const Picture& picture) {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = png_uint_32(picture.width);
  image.height = png_uint_32(picture.height);
  image.format = PNG_FORMAT_RGBA;
  image.flags = PNG_IMAGE_FLAG_FAST;
  png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
  Bytes data(size);
  if (!png_image_write_to_memory(&image, data.data(), &size, 0, picture.pixels.data(), -picture.width * 4, nullptr))
    throw std::runtime_error(std::string("no PNG: ") + image.message);
  data.resize(size);
  return data;
}

Bytes EncodeJpeg(const Picture& picture, int quality) {
  jpeg_compress_struct jpeg;
  JpegFailure failure;
  jpeg.err = &failure.manager;
  Prepare(failure);
  unsigned char* buffer = nullptr;
  unsigned long size = 0;
  if (setjmp(failure.jump)) {
    jpeg_destroy_compress(&jpeg);
    std::free(buffer);
    throw std::runtime_error("no JPEG of this picture");
  }
  jpeg_create_compress(&jpeg);
  jpeg_mem_dest(&jpeg, &buffer, &size);
  jpeg.image_width = JDIMENSION(picture.width);
  jpeg.image_height = JDIMENSION(picture.height);
  jpeg.input_components = 4;
  jpeg.in_color_space = JCS_EXT_RGBA;
  jpeg_set_defaults(&jpeg);
  jpeg_set_quality(&jpeg, quality, TRUE);
  // Squares would show on walls and sleeves if soft light had coarser steps than at the usual quality.
  constexpr UINT16 SoftStep = 9;
  for (JQUANT_TBL* const table : {jpeg.quant_tbl_ptrs[0], jpeg.quant_tbl_ptrs[1]})
    for (const int broad : {0, 1, 8}) table->quantval[broad] = std::min(table->quantval[broad], SoftStep);
  jpeg_start_compress(&jpeg, TRUE);
  while (jpeg.next_scanline < jpeg.image_height) {
    JSAMPROW row = const_cast<JSAMPROW>(picture.At(0, picture.height - 1 - int(jpeg.next_scanline)));
    jpeg_write_scanlines(&jpeg, &row, 1);
  }
  jpeg_finish_compress(&jpeg);
  jpeg_destroy_compress(&jpeg);
  const Bytes data(buffer, buffer + size);
  std::free(buffer);
  return data;
}
