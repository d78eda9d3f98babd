#pragma once

// A book with two albums, one of them full, for the gallery.
namespace SampleStickers { void Fill(); }
