#pragma once

// Draws what the shop shows as new on a day. Each day of a fortnight has its place in the list; the next fortnight takes it over.
void UpdateNewTagsProducts(int day);
