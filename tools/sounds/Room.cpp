#include "Room.h"

namespace {

// On its way to a wall and back, sound takes its time and grows dull.
struct Wall {
  explicit Wall(int samples) : way(std::size_t(samples)) {}
  std::vector<float> way;
  std::size_t at = 0;
  float heard = 0;
};

}  // namespace

Sound InRoom(const std::vector<float>& samples) {
  constexpr float echoes = 0.1f, kept = 0.7f, dullness = 0.5f;
  Wall walls[] = {Wall(1103), Wall(1361), Wall(1583), Wall(1789), Wall(1973), Wall(2203), Wall(2411), Wall(2687)};
  Sound sound = {samples, samples};
  for (int pass = 0; pass < 2; ++pass)  // the first one fills the room
    for (std::size_t i = 0; i < samples.size(); ++i) {
      float all = 0, left = 0, right = 0;
      for (int w = 0; w < 8; ++w) {
        Wall& wall = walls[w];
        wall.heard += (1 - dullness) * (wall.way[wall.at] - wall.heard);
        all += wall.heard;
        left += w % 2 ? wall.heard : -wall.heard;
        right += w / 2 % 2 ? wall.heard : -wall.heard;
      }
      for (Wall& wall : walls) {  // from each wall to all the others
        wall.way[wall.at] = samples[i] + kept * (wall.heard - all / 4);
        if (++wall.at == wall.way.size()) wall.at = 0;
      }
      sound.left[i] = samples[i] + echoes * left;
      sound.right[i] = samples[i] + echoes * right;
    }
  return sound;
}
