using System.Numerics;

namespace Tamberlyn.Engine;

enum PropertyKind { Float, Color, Texture, TextureArray }

/// <summary>A material property declared by a shader, with its default value.</summary>
readonly record struct ShaderProperty(PropertyKind Kind, string Name, Vector4 Default)
{
    /// <summary>The GLSL uniform declaration. Textures also get an _ST uniform for scale and offset.</summary>
    public string Declaration => Kind switch
    {
        PropertyKind.Float => $"uniform float {Name};",
        PropertyKind.Color => $"uniform vec4 {Name};",
        PropertyKind.Texture => $"uniform sampler2D {Name}; uniform vec4 {Name}_ST;",
        _ => $"uniform sampler2DArray {Name}; uniform vec4 {Name}_ST;",
    };
}
