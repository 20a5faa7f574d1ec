# Writes `source`, a table of the names and texts of all `shaders`.
set(entries "")
foreach(shader ${shaders})
    cmake_path(GET shader STEM name)
    file(READ ${shader} text)
    string(APPEND entries "    {\"${name}\", R\"glsl(${text})glsl\"},\n")
endforeach()
file(WRITE ${source} "#include \"host/picture/materials/ShaderFiles.h\"

namespace Host {

const std::vector<ShaderFile>& ShaderFiles() {
    static const std::vector<ShaderFile> files{
${entries}    };
    return files;
}

}  // namespace Host
")
