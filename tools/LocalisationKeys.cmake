# Writes the header OUTPUT with a constant for each text of the language file INPUT: PopUpSettings_Title is
# "PopUpSettings.Title".
function(add_keys json prefix)
  string(JSON count LENGTH "${json}")
  if(count EQUAL 0)
    return()
  endif()
  math(EXPR last "${count} - 1")
  foreach(i RANGE ${last})
    string(JSON name MEMBER "${json}" ${i})
    string(JSON type TYPE "${json}" "${name}")
    if(type STREQUAL OBJECT)
      string(JSON area GET "${json}" "${name}")
      add_keys("${area}" "${prefix}${name}.")
    else()
      string(REPLACE . _ constant "${prefix}${name}")
      string(APPEND keys "    static constexpr const char* ${constant} = \"${prefix}${name}\";\n")
    endif()
  endforeach()
  set(keys "${keys}" PARENT_SCOPE)
endfunction()

file(READ ${INPUT} file)
string(JSON texts GET "${file}" text)
add_keys("${texts}" "")
file(CONFIGURE OUTPUT ${OUTPUT} @ONLY CONTENT [[
#pragma once

// The keys of all texts, for code that names them so that a missing one is found by the compiler:
//
//     Tovalo::GetLocalisedText(LocalisationKeys::PopUpSettings_Title)
struct LocalisationKeys {
@keys@};
]])
