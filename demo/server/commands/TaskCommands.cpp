/*
 * Lists the rows of "TASK" as tasks in progress with an amount of 0. The other two lists go out as
 * empty arrays, and nothing is read from the role.
 */
#include "world/Module.h"

namespace {

Json::Value taskList(Request&) {
    Json::Value data;
    data["finishList"] = data["activeList"] = data["doinList"] = Json::arrayValue;
    for (const RowData* task : tables::rows("TASK")) {
        Json::Value& entry = data["doinList"].append({});
        entry["id"] = task->getIntData("id");
        entry["amount"] = 0;
    }
    return success(data);
}

const Module kTasks([](Module& module) { module.command(11007, taskList); });

}  // namespace
