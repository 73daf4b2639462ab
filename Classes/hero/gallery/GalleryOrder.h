/// Which heroes the gallery shows, and in what order.
#pragma once

#include <vector>

int getDebrisNumById(int templateId);
/// The player lacks him, and has enough of his fragments.
bool isRecruitableById(int templateId);

/// Every template but the protagonist of the other sex. First those who can be recruited, then the protagonist,
/// the line-up, the other own heroes by their power, and the rest by their fragments.
std::vector<int> listGalleryTemplates();
