#include "formats/imaging/ETC1EncoderWrapper.h"
#include "formats/imaging/ETCTranscoder.h"
#include "fuzz/Fuzz.h"

void Fuzz(std::span<const std::uint8_t> data) {
  ETC1EncoderWrapper::IsSupported = true;
  const Bytes combined = ETCTranscoder::TranscodeCombine(data.first(data.size() / 2), data.subspan(data.size() / 2));
  ETCTranscoder::TranscodeSplit(combined);
}
