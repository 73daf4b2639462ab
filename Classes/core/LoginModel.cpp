/*
 * Creates the login's record on first use; after destroyInstance() the next access starts empty.
 */
#include "core/LoginModel.h"

#include <utility>

LoginModel* LoginModel::mInstance = nullptr;

LoginModel* LoginModel::getInstance() {
    if (!mInstance) mInstance = new LoginModel;
    return mInstance;
}

void LoginModel::destroyInstance() {
    delete std::exchange(mInstance, nullptr);
}
