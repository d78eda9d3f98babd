#include "wardrobe/House.h"

House::House(const std::filesystem::path& content)
    : data(content / "figure/figure.gz"), figure(data), form(figure), rig(form), skin(form), finisher(form, rig, skin),
      tables(content / "tables") {}
