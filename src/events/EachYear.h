#pragma once

// What is dated comes round each year: in the second one with its numbers raised by this, in the third by twice as much, and so on. The
// pictures stay those of the first year.
constexpr int EachYear = 1000;
constexpr int PictureOf(int id) { return id % EachYear; }
