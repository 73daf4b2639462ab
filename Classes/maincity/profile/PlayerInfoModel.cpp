#include "maincity/profile/PlayerInfoModel.h"
