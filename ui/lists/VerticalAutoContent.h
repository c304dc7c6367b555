#pragma once
#include <map>

#include "engine/scene/Component.h"

namespace quillow {

// What a VerticalAutoContent shows.
class IAutoContentGenerator {
public:
    virtual ~IAutoContentGenerator() = default;
    virtual void OnRelease(Node& row) = 0;
    virtual Node* OnInstantiate() = 0;
    virtual void OnUpdateItemInfo(int index, Node& row) = 0;
    virtual float GetTotalSize() const = 0;
    virtual float GetSize(int index) const = 0;
};

// On the content of a vertical ScrollView: a long list of rows whose heights are known beforehand. Only those in the
// window exist, and all others keep their places.
class VerticalAutoContent : public Component {
public:
    Node* viewRectTransform = nullptr;  // The window.

    void SetGenerator(IAutoContentGenerator* newGenerator);
    void ClearCells();

    void Describe(Fields& fields) override { fields("viewRectTransform", viewRectTransform); }

private:
    void LateUpdate() override { UpdateItems(); }
    void UpdateItems();
    bool NewItemAtEnd(float viewMin);
    bool NewItemAtStart(float viewMin, float viewMax);
    void ForgetAll(int index, float place);  // Goes on from there without any row.
    bool CreateItem(int index, float top);
    void Release(int index);

    IAutoContentGenerator* generator = nullptr;
    std::map<int, Node*> createdObjects;
    // The rows from `first` to `end` reach from `displayedMin` down to `displayedMax`.
    int first = 0, end = 0;
    float displayedMin = 0, displayedMax = 0;
};

}  // namespace quillow
