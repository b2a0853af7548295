#pragma once

#include "engine/fields/Values.h"
#include "engine/scene/ComponentType.h"

#include <string_view>

// The component classes that content can name. Every room lists its own in one place, and ListAllComponents asks each
// for its list; a class that is missing there is told as unknown when a template names it.
//
//     void ListSchoolComponents() { ListComponents<SchoolBell, Blackboard>(); }
namespace fields {

void ListComponent(const ComponentType& type);

} // namespace fields

template <class... Types> void ListComponents()
{
    const auto list = []<class T>(std::type_identity<T>) {
        ComponentType& type = ComponentType::Of<T>();
        type.record = &RecordTypeOf<T>;
        fields::ListComponent(type);
    };
    (list(std::type_identity<Types>()), ...);
}

// By the bare name of the class; null if it is not listed.
const ComponentType* FindComponentType(std::string_view name);
