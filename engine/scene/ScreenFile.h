// Reads a tree of objects with their components and settings from a data file.
//
//  { "name": "Panel", "active": true, "sortingOrder": 0,
//    "position": [0, 0, 0], "rotation": 45, "scale": 1.5,
//    "rect": { "anchorMin": [0, 0], "anchorMax": [1, 1], "position": [0, 0], "size": [0, 0], "pivot": [0.5, 0.5] },
//    "components": [ { "type": "Image", "sprite": "panel_big", "color": "#ffffff80" } ],
//    "children": [ { "template": "Button", "name": "Close",
//                    "components": [ { "type": "Button", "onClick": "OnClickClose" } ] } ] }
//
// All of it may be left out. "template" starts from a copy of another file; then a component of a type, or a child of a
// name, that the copy has already is changed instead of added. References are paths from the first object of the file.
// "rotation" and "scale" may be lists of three. With a "rect", only the depth of "position" counts.
//
// What most copies of a template set, it may give a short name of its own, which leads to a field of a component or to
// a member of an object:
//
//  { "parameters": { "text": "Text/Label.text", "onClick": "Button.onClick", "content": "Body/children" }, ... }
//  { "template": "GreenButton", "name": "Ok", "text": "OK", "onClick": "OnClickOk" }
//
// A child with "needs" is left out by programs that do not know the component of that name: "needs": "EditPage".
//
// Components rely on each other: a file with one that is unknown, or a reference that leads nowhere or is missing where
// one is needed, gives an empty object.
#pragma once
#include <map>
#include <memory>
#include <string>

#include "engine/data/JsonFields.h"

namespace quillow {

class Node;

using ScreenParameters = std::map<std::string, std::string>;  // From the short name to the place.

// Never null: what could not be read is left out and named among the problems.
std::unique_ptr<Node> ReadScreen(const std::string& text, const std::string& file, Problems& problems,
                                 ScreenParameters* parameters = nullptr);

}  // namespace quillow
