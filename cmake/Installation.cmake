# `cmake --install` has three kinds of components: `servers`, which a player without a host needs, too, and for each edition the game and
# its content, which are called `drovane` and `content_drovane` like their targets.
include(GNUInstallDirs)
set(installed ${CMAKE_INSTALL_LIBEXECDIR}/vehicle-combat)  # the folders in it are those of the build folder
set(installed_content ${CMAKE_INSTALL_DATADIR}/vehicle-combat)
set(icons ${CMAKE_INSTALL_DATADIR}/icons/hicolor/scalable/apps)

# install_link(link target component): both paths begin at the prefix, and the link is relative, so that everything can be moved together.
function(install_link link target component)
    get_filename_component(folder ${link} DIRECTORY)
    file(RELATIVE_PATH way /${folder} /${target})
    file(MAKE_DIRECTORY ${CMAKE_BINARY_DIR}/links/${folder})
    file(CREATE_LINK ${way} ${CMAKE_BINARY_DIR}/links/${link} SYMBOLIC)
    install(FILES ${CMAKE_BINARY_DIR}/links/${link} DESTINATION ${folder} COMPONENT ${component})
endfunction()

# install_for_hosts(name text folder component): installs a text of hosting/ with the paths of a package.
function(install_for_hosts name text folder component)
    string(REPLACE /opt/game/content ${CMAKE_INSTALL_FULL_DATADIR}/vehicle-combat text "${text}")
    string(REPLACE /opt/game ${CMAKE_INSTALL_FULL_LIBEXECDIR}/vehicle-combat/bin text "${text}")
    file(CONFIGURE OUTPUT hosting/${name} CONTENT "${text}" @ONLY)
    install(FILES ${CMAKE_BINARY_DIR}/hosting/${name} DESTINATION ${folder} COMPONENT ${component})
endfunction()

# 1. The servers, and what starts them: systemd for a host's players, or a player's own game.
install(TARGETS gameserver roomserver DESTINATION ${installed}/bin COMPONENT servers)
install(PROGRAMS hosting/backup hosting/send-mails DESTINATION ${installed}/bin COMPONENT servers)
file(GLOB units RELATIVE ${CMAKE_SOURCE_DIR}/hosting hosting/roomserver.service hosting/game-*)
foreach(unit ${units})
    file(READ hosting/${unit} text)
    install_for_hosts(${unit} "${text}" lib/systemd/system servers)
endforeach()
# nginx's site as one file, which a host copies and changes.
file(READ hosting/site.conf site)
file(READ hosting/nginx-http.conf http)
file(READ hosting/nginx-server.conf server)
string(REGEX REPLACE "^#[^\n]*\ninclude[^\n]*\n" "" site "${site}")
string(REGEX REPLACE "\n([^\n])" "\n    \\1" server "${server}")
string(REPLACE "include /opt/game/nginx/drovane-server.conf;\n" "${server}" site "${site}")
install_for_hosts(nginx.conf "${http}\n${site}" ${CMAKE_INSTALL_DATADIR}/doc/vehicle-combat-servers/examples servers)
install(FILES HOSTING.md DESTINATION ${CMAKE_INSTALL_DATADIR}/doc/vehicle-combat-servers COMPONENT servers)
file(CONFIGURE OUTPUT units/users.conf CONTENT "u game - \"Game servers\" /srv/game\n")
install(FILES ${CMAKE_BINARY_DIR}/units/users.conf DESTINATION lib/sysusers.d RENAME vehicle-combat.conf COMPONENT servers)
file(CONFIGURE OUTPUT units/folders.conf CONTENT "d /srv/game 0700 game game\nd /srv/game/rooms 0700 game game\nd /var/backups/game 0700 game game\n")
install(FILES ${CMAKE_BINARY_DIR}/units/folders.conf DESTINATION lib/tmpfiles.d RENAME vehicle-combat.conf COMPONENT servers)
if(BUILD_GAME)
    install(TARGETS standinserver DESTINATION ${installed}/bin COMPONENT servers)
    install(PROGRAMS tools/start-game tools/serve-players DESTINATION ${installed}/tools COMPONENT servers)
    install(FILES tools/servers.sh DESTINATION ${installed}/tools COMPONENT servers)
    install_link(${installed}/content ${installed_content} servers)
endif()

# 2. The editions, each with a command, an entry in the desktop's menu, and a game server for hosts, whose port they can set.
file(READ hosting/drovane.service service)
string(REGEX REPLACE "(ExecStart=[^\n]*gameserver --port) 8080" "Environment=PORT=8080\n\\1 \${PORT}" service "${service}")
get_property(editions GLOBAL PROPERTY EDITIONS)
foreach(edition ${editions})
    string(TOLOWER ${edition} program)
    install(TARGETS ${program} DESTINATION ${installed}/bin COMPONENT ${program})
    install_link(${CMAKE_INSTALL_BINDIR}/${program} ${installed}/tools/start-game ${program})
    file(CONFIGURE OUTPUT menu/${program}.desktop CONTENT "[Desktop Entry]
Type=Application
Name=${edition}
Comment=Online vehicle battles
Exec=${program}
Icon=${program}
Categories=Game;ActionGame;
")
    install(FILES ${CMAKE_BINARY_DIR}/menu/${program}.desktop DESTINATION ${CMAKE_INSTALL_DATADIR}/applications COMPONENT ${program})
    install(FILES content/sprites/OfferIcons/${program}.svg DESTINATION ${icons} COMPONENT ${program})
    install(DIRECTORY ${CMAKE_BINARY_DIR}/content/${program} DESTINATION ${installed_content} COMPONENT content_${program})
    string(REPLACE drovane ${program} text "${service}")
    install_for_hosts(${program}.service "${text}" lib/systemd/system content_${program})
endforeach()

# 3. `cpack -G DEB` makes a package of each component.
file(STRINGS rules/GameVersion.cpp version REGEX "gameVersion = ")
string(REGEX MATCH "[0-9.]+" CPACK_PACKAGE_VERSION "${version}")
string(APPEND CPACK_PACKAGE_VERSION "${own_number}")
set(CPACK_DEBIAN_PACKAGE_RELEASE ${commit_time})  # so that the packages of a later commit replace these
set(same_version "(= ${CPACK_PACKAGE_VERSION}-${commit_time})")
set(CPACK_PACKAGING_INSTALL_PREFIX ${CMAKE_INSTALL_PREFIX})
set(CPACK_STRIP_FILES ON)
set(CPACK_DEB_COMPONENT_INSTALL ON)
get_cmake_property(CPACK_COMPONENTS_ALL COMPONENTS)  # otherwise, a single one would lose its name
function(licences_of package component program)  # of other people's work in it
    install(FILES ${CMAKE_BINARY_DIR}/content/${program}/licences.txt DESTINATION ${CMAKE_INSTALL_DATADIR}/doc/${package} RENAME copyright
        COMPONENT ${component} OPTIONAL)
endfunction()
set(CPACK_DEBIAN_FILE_NAME DEB-DEFAULT)
set(CPACK_DEBIAN_PACKAGE_SECTION games)
set(CPACK_DEBIAN_PACKAGE_SHLIBDEPS ON)
set(CPACK_DEBIAN_SERVERS_PACKAGE_NAME vehicle-combat-servers)
set(CPACK_DEBIAN_SERVERS_PACKAGE_DEPENDS sqlite3)  # for the backup
set(CPACK_DEBIAN_SERVERS_PACKAGE_CONTROL_EXTRA ${CMAKE_SOURCE_DIR}/hosting/postinst ${CMAKE_SOURCE_DIR}/hosting/prerm)
licences_of(vehicle-combat-servers servers drovane)
set(CPACK_COMPONENT_SERVERS_DESCRIPTION "Servers of online vehicle battles\nThey serve a host's players, or one who plays alone.")
foreach(edition ${editions})
    string(TOLOWER ${edition} program)
    string(TOUPPER ${edition} PROGRAM)
    set(CPACK_COMPONENT_${PROGRAM}_DESCRIPTION "Online vehicle battles\n${edition} is for up to ten players, or one and bots.")
    set(CPACK_DEBIAN_${PROGRAM}_PACKAGE_NAME ${program})
    # SDL looks for libEGL only while the game runs.
    set(CPACK_DEBIAN_${PROGRAM}_PACKAGE_DEPENDS
        "vehicle-combat-servers ${same_version}, ${program}-content ${same_version}, libegl1, libgl1-mesa-dri")
    set(CPACK_COMPONENT_CONTENT_${PROGRAM}_DESCRIPTION "Content of ${edition}\nIts vehicles, maps, sounds and texts.")
    set(CPACK_DEBIAN_CONTENT_${PROGRAM}_PACKAGE_NAME ${program}-content)
    set(CPACK_DEBIAN_CONTENT_${PROGRAM}_PACKAGE_ARCHITECTURE all)
    licences_of(${program} ${program} ${program})
    licences_of(${program}-content content_${program} ${program})
endforeach()
include(CPack)
