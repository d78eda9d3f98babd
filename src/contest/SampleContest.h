#pragma once
#include <memory>

class RawImage;
namespace Tovani::KIV::DB { class Contest; }

// For the gallery
std::shared_ptr<Tovani::KIV::DB::Contest> SampleContest();
void ShowSamplePhoto(RawImage& frame);  // once its screen has bound it
