#include "store/rules/StoreModel.h"

void StoreModel::CloseStore(StoreType type) {
    if (_openStores.erase(type) > 0)
        OnPanelClose.Raise();
}
