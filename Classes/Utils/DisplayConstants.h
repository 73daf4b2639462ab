/// Words, marks and colours that screens have in common.
#pragma once

#include "engine/base/Geometry.h"

constexpr char kCommonFont[] = "fonts/FZZhengHeiS-B-GB.ttf";

// Who speaks, and where.
constexpr char kTextMe[] = "我";
constexpr char kTextPrivateChannel[] = "【私】";
constexpr char kTextGuildChannel[] = "【帮】";
constexpr char kTextCommonChannel[] = "【综】";
constexpr char kTextColon[] = ": ";
constexpr char kTextBracketLeft[] = "【";
constexpr char kTextBracketRight[] = "】";

// Marks within a text, and the pictures that stand for its parts.
constexpr char kMarkU[] = "U";
constexpr char kMarkI[] = "I";
constexpr char kMarkD[] = "D";
constexpr char kPictureB2[] = "b2.png";
constexpr char kPictureB1[] = "b1.png";
constexpr char kPictureF2[] = "f2.png";
constexpr char kPictureF1[] = "f1.png";
constexpr char kPictureF3[] = "f3.png";

// The colours of item qualities, from the lowest.
constexpr engine::Rgb kQualityWhite{255, 255, 255};
constexpr engine::Rgb kQualityGreen{69, 225, 109};
constexpr engine::Rgb kQualityBlue{54, 209, 242};
constexpr engine::Rgb kQualityPurple{193, 105, 255};
constexpr engine::Rgb kQualityOrange{255, 193, 59};
constexpr engine::Rgb kQualityRed{255, 40, 35};
