// Makes the sounds of the game: make_sounds TABLE FOLDER writes one file for each row of the table.

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <exception>

#include "Room.h"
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

// Half as many samples say all that is below 11000 Hertz, and the music has nothing above.
void Halve(std::vector<float>& samples) {
  for (std::size_t i = 0; i < samples.size() / 2; ++i) samples[i] = (samples[2 * i] + samples[2 * i + 1]) / 2;
  samples.resize(samples.size() / 2);
}

// Ears judge a sound by the fifth of a second in which it is loudest.
float LoudnessOf(const Sound& sound, int rate) {
  const std::size_t length = std::size_t(rate / 5);
  double now = 0, most = 1e-9;
  for (std::size_t i = 0; i < sound.left.size(); ++i) {
    const auto power = [&](std::size_t at) { return sound.left[at] * sound.left[at] + sound.right[at] * sound.right[at]; };
    now += power(i) - (i < length ? 0 : power(i - length));
    most = std::max(most, now);
  }
  return float(std::sqrt(most / 2 / double(length)));
}

void SetLoudness(Sound& sound, int rate, double decibels) {
  const float factor = float(std::pow(10, decibels / 20)) / LoudnessOf(sound, rate);
  for (auto* samples : {&sound.left, &sound.right})
    for (float& sample : *samples) sample = std::clamp(sample * factor, -1.f, 1.f);
}

std::string WaveFile(const Sound& sound, int rate) {
  MemoryStream stream;
  BinaryWriter writer(stream);
  const auto text = [&](std::string_view letters) {
    writer.WriteBytes({reinterpret_cast<const std::uint8_t*>(letters.data()), letters.size()});
  };
  const std::uint32_t size = std::uint32_t(sound.left.size() * 4);
  text("RIFF"), writer.Write<std::uint32_t>(36 + size), text("WAVEfmt ");
  writer.Write<std::uint32_t>(16).Write<std::uint16_t>(1).Write<std::uint16_t>(2);  // plain numbers, two channels
  writer.Write<std::int32_t>(rate).Write<std::int32_t>(rate * 4).Write<std::uint16_t>(4).Write<std::uint16_t>(16);
  text("data"), writer.Write<std::uint32_t>(size);
  for (std::size_t i = 0; i < sound.left.size(); ++i)
    for (const float sample : {sound.left[i], sound.right[i]}) writer.Write<std::int16_t>(std::int16_t(std::lround(sample * 32767)));
  const auto bytes = stream.Data();
  return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

// One row of the table; notes that are too long for it stand in a file beside it.
struct Order {
  double seconds, loudness;
  std::string notes;
};

std::string MakeSound(const Order& order, const std::filesystem::path& tables) {
  const bool isMusic = order.notes.ends_with(".notes");
  const Score score(isMusic ? ReadWholeFile(tables / order.notes).value() : order.notes);
  Sound sound = InRoom(score.Play(isMusic ? order.seconds : order.seconds + 10));
  for (auto* samples : {&sound.left, &sound.right}) isMusic ? Halve(*samples) : End(*samples, order.seconds);
  const int rate = isMusic ? SampleRate / 2 : SampleRate;
  SetLoudness(sound, rate, order.loudness);
  return WaveFile(sound, rate);
}

void MakeAll(const std::filesystem::path& file, const std::filesystem::path& folder) {
  const CsvFile table(file);
  for (const CsvRow& row : table.Rows()) {
    const auto cell = [&](const char* column) { return row.Cells.at(table.Column(column).value()).value(); };
    try {
      const Order order{ParseDouble(cell("seconds")).value(), ParseDouble(cell("loudness")).value(), cell("notes")};
      WriteWholeFile(folder / (cell("tag") + ".wav"), MakeSound(order, file.parent_path()));
    } catch (const std::exception& error) {
      throw CsvError(table, row, "", error.what());
    }
  }
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 3) return std::fputs("make_sounds TABLE FOLDER\n", stderr), 2;
  try {
    MakeAll(arguments[1], arguments[2]);
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
