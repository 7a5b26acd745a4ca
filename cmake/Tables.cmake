# Makes of the tables in content/ what the app and the family server read:
#
#   curriculum/*.table    curriculum/<language>.json, curriculum/assets.json
#   rewards/*.table       GameData.db
#   texts/*.table         texts/<language>.csv
#
# New tables are found by themselves.
add_subdirectory(${CMAKE_SOURCE_DIR}/tools/tables)

file(GLOB_RECURSE tables CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/content/*.table)
set(made_tables ${CMAKE_BINARY_DIR}/content/made_tables.stamp)
add_custom_command(
  OUTPUT ${made_tables}
  COMMAND make_tables ${CMAKE_SOURCE_DIR}/content ${CMAKE_BINARY_DIR}/content
  COMMAND ${CMAKE_COMMAND} -E touch ${made_tables}
  DEPENDS make_tables ${tables} ${CMAKE_SOURCE_DIR}/content/rewards/rewards.pictures
  COMMENT "Making the curriculum, the rewards and the language tables"
  VERBATIM)
add_custom_target(made_tables ALL DEPENDS ${made_tables})
