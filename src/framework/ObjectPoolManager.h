#pragma once
#include "framework/SceneObjectPool.h"
#include "framework/Singleton.h"

// The pool of cells that outlive their list and its scene. A cell is any component that says what it may be
// used for again, or nothing:
//
//   std::string reuseIdentifier() const { return "JackpotBoardName"; }
class ObjectPoolManager : public Singleton<ObjectPoolManager> {
    COMPONENT(ObjectPoolManager, Singleton<ObjectPoolManager>)
public:
    void OnCreate() override { _reusableCells = GetNode().Add<SceneObjectPool>(); }

    // Null if the template has no such cell.
    template <class Cell>
    Cell* GetReusableCell(const std::string& reuseIdentifier, const std::string& assetPath) {
        const engine::Node* view = _reusableCells->GetReusableObject(reuseIdentifier, assetPath);
        return view ? view->Get<Cell>() : nullptr;
    }
    template <class Cell>
    void StoreCellForReuse(const Cell& cell) {
        _reusableCells->RestoreObject(cell.reuseIdentifier(), cell.GetNode());
    }
    void ClearReuseCell(const std::string& reuseIdentifier) {
        _reusableCells->ClearReuseCell(reuseIdentifier);
    }

private:
    engine::Ref<SceneObjectPool> _reusableCells;
};
