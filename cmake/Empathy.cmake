# Lets the host on the television learn how children talk when they are fine, sad or in danger:
#
#   content/homeserver/talk/children/<language>/*.txt    homeserver/talk/<language>.empathy
file(GLOB languages CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/content/homeserver/talk/children/*)
set(learned)
foreach(folder ${languages})
  get_filename_component(language ${folder} NAME)
  set(file ${CMAKE_BINARY_DIR}/content/homeserver/talk/${language}.empathy)
  file(GLOB examples CONFIGURE_DEPENDS ${folder}/*.txt)
  add_custom_command(
    OUTPUT ${file}
    COMMAND make_empathy ${folder} ${file}
    DEPENDS make_empathy ${examples}
    COMMENT "Learning how children talk (${language})"
    VERBATIM)
  list(APPEND learned ${file})
endforeach()
add_custom_target(empathy ALL DEPENDS ${learned})
add_dependencies(content empathy)
