/// How the smithy's pages and popups show an equipment and its attribute.
#pragma once

#include <string>
#include <vector>

#include "item/smithy/SmithyRecords.h"

class UIToolHeader;
namespace engine {
class Widget;
}

/// With its quality, strengthen level and advance badge; not touchable.
UIToolHeader* createEquipIcon(int iconId, int templateId, int quality, int level);
/// A fate shows from the first temper level on.
void showTemper(UIToolHeader* icon, int temperLevel, bool fate);
void showEquipName(engine::Widget* root, const char* label, const std::string& name, int quality);

/// An amount without its fraction, a rate in percent.
std::string formatAttribute(SMITHY_EQU_ATTR_TYPE type, double value);
bool hasGain(const std::vector<tagAttrParam>& attrs);
/// The first attribute's name, value and gain in a line; nothing when there is none.
void showAttribute(engine::Widget* root, const std::vector<tagAttrParam>& attrs, bool withGain,
                   float gainGap = 20);
/// What an advance makes of it: both icons, and the attribute.
void showAdvance(engine::Widget* root, const tagJJ_Param& advance, float gainGap = 20);
