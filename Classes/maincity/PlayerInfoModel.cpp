#include "maincity/PlayerInfoModel.h"
