#pragma once
#include "tools/content/Assets.h"

namespace content {

// Fills in where players download the large pictures of cards, and under which key they keep them: a picture
// that has changed is downloaded anew. Below Images/Large/ they have the paths of the small ones, which give
// the keys, since a new game starts before the large ones are drawn.
void LinkCardPictures(const Folders& folders, Assets& assets, std::vector<std::string>& problems);

// Of a large picture on the server, after the base address of its album.
std::string AddressOfCard(const std::string& resource);

} // namespace content
