#pragma once

class ListCore;

// The shown row whose middle is nearest to the window's middle, -1 for none. At the list's ends it is the first and the last one.
int NearestRow(const ListCore& list);

// Once a list has nearly come to rest, moves it a little further each frame until that row stands in the middle.
void SnapToNearest(ListCore& list);
