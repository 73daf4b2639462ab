#include "campaign/dungeon/DungeonVisit.h"

#include "campaign/dungeon/ActivityModel.h"
#include "campaign/dungeon/SceneActivity.h"

DungeonVisit DungeonVisit::current() {
    const ActivityModel* model = ActivityModel::getInstance();
    return {model->getCurActivityId(), model->getCurBarrierId(), model->getCurActivityType(),
            SceneActivity::isPushScene};
}

void DungeonVisit::restore() const {
    ActivityModel::getInstance()->setCurActivityBarrierId(activityId, barrierId);
    ActivityModel::getInstance()->setCurActivityType(type);
    SceneActivity::isPushScene = pushed;
}
