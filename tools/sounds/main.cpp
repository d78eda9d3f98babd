// Makes the sounds of the game: make_sounds TABLE FOLDER writes one file for each row of the table.

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <exception>

#include "Score.h"
#include "Voice.h"
#include "base/Parse.h"
#include "base/io/BinaryWriter.h"
#include "base/io/MemoryStream.h"
#include "base/io/WholeFile.h"
#include "database/CsvFile.h"

namespace {

// Short sounds end softly; music rings on in its own beginning.
void End(std::vector<float>& samples, double seconds) {
  samples.resize(std::size_t(seconds * SampleRate));
  const std::size_t length = std::min<std::size_t>(samples.size() / 3, SampleRate / 5);
  for (std::size_t i = 0; i < length; ++i) samples[samples.size() - 1 - i] *= float(i) / float(length);
}

void SetLoudness(std::vector<float>& samples, float loudest) {
  float peak = 1e-6f;
  for (const float sample : samples) peak = std::max(peak, std::abs(sample));
  for (float& sample : samples) sample *= loudest / peak;
}

std::string WaveFile(const std::vector<float>& samples) {
  MemoryStream stream;
  BinaryWriter writer(stream);
  const auto text = [&](std::string_view letters) {
    writer.WriteBytes({reinterpret_cast<const std::uint8_t*>(letters.data()), letters.size()});
  };
  const std::uint32_t size = std::uint32_t(samples.size() * 2);
  text("RIFF"), writer.Write<std::uint32_t>(36 + size), text("WAVEfmt ");
  writer.Write<std::uint32_t>(16).Write<std::uint16_t>(1).Write<std::uint16_t>(1);  // plain numbers, one channel
  writer.Write<std::uint32_t>(SampleRate).Write<std::uint32_t>(SampleRate * 2).Write<std::uint16_t>(2).Write<std::uint16_t>(16);
  text("data"), writer.Write<std::uint32_t>(size);
  for (const float sample : samples) writer.Write<std::int16_t>(std::int16_t(std::lround(sample * 32767)));
  const auto bytes = stream.Data();
  return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

void MakeSound(const std::filesystem::path& table, const std::filesystem::path& file, double seconds, const std::string& notes) {
  const bool isMusic = notes.ends_with(".notes");
  const Score score(isMusic ? ReadWholeFile(table.parent_path() / notes).value() : notes);
  std::vector<float> samples = score.Play(isMusic ? seconds : seconds + 10);
  if (!isMusic) End(samples, seconds);
  SetLoudness(samples, isMusic ? 0.3f : 0.5f);
  WriteWholeFile(file, WaveFile(samples));
}

}  // namespace

int main(int count, char** arguments) {
  try {
    if (count != 3) throw std::runtime_error("make_sounds TABLE FOLDER");
    const CsvFile table(arguments[1]);
    const auto tag = table.Column("tag").value(), seconds = table.Column("seconds").value(), notes = table.Column("notes").value();
    for (const CsvRow& row : table.Rows()) try {
        MakeSound(arguments[1], std::filesystem::path(arguments[2]) / (row.Cells.at(tag).value() + ".wav"),
                  ParseDouble(row.Cells.at(seconds).value()).value(), row.Cells.at(notes).value());
      } catch (const std::exception& error) {
        throw CsvError(table, row, "", error.what());
      }
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
