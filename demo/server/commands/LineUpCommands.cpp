#include "world/Module.h"

namespace {

Json::Value lineUp(Request& request) {
    Json::Value data;
    data["pets"] = request.role.record["matrix"];
    return success(data);
}

Json::Value uploadLineUp(Request& request) {
    request.role.setLineUp(request.list("petList"));
    return success(request.ledger.changes());
}

const Module kLineUp([](Module& module) {
    module.command(10002, lineUp);
    module.command(10003, uploadLineUp);
});

}  // namespace
