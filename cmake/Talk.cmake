# Lets the host on the television learn how children talk when they are fine, sad or in danger, and when they answer him:
#
#   content/homeserver/talk/children/<language>/*.txt    homeserver/talk/<language>.empathy and .attention
file(GLOB languages CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/content/homeserver/talk/children/*)
set(learned)
foreach(folder ${languages})
  get_filename_component(language ${folder} NAME)
  file(GLOB examples CONFIGURE_DEPENDS ${folder}/*.txt)
  foreach(sense empathy attention)
    set(file ${CMAKE_BINARY_DIR}/content/homeserver/talk/${language}.${sense})
    add_custom_command(
      OUTPUT ${file}
      COMMAND make_${sense} ${folder} ${file}
      DEPENDS make_${sense} ${examples}
      COMMENT "Learning how children talk (${language}.${sense})"
      VERBATIM)
    list(APPEND learned ${file})
  endforeach()
endforeach()
add_custom_target(learned_talk ALL DEPENDS ${learned})
add_dependencies(content learned_talk)
