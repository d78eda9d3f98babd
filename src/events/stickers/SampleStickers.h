#pragma once

// Books for the gallery.
namespace SampleStickers {
void Fill();       // with two albums, one of them full
void FillToTry();  // with six albums in plain colours, all of them empty, and prices that are easily checked
}  // namespace SampleStickers
