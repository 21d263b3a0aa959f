using System.Numerics;

namespace Tamberlyn.Engine;

enum PropertyKind { Float, Color, Texture, TextureArray }

/// <summary>A value that materials give to a shader, and what holds when they don't.</summary>
readonly record struct ShaderProperty(PropertyKind Kind, string Name, Vector4 Default)
{
    public bool IsTexture => Kind is PropertyKind.Texture or PropertyKind.TextureArray;

    /// <summary>The line that makes the value known to the program. Textures bring their repeat and offset along.</summary>
    public string Declaration => Kind switch
    {
        PropertyKind.Float => $"uniform float {Name};",
        PropertyKind.Color => $"uniform vec4 {Name};",
        PropertyKind.Texture => $"uniform sampler2D {Name}; uniform vec4 {Name}_ST;",
        _ => $"uniform sampler2DArray {Name}; uniform vec4 {Name}_ST;",
    };
}
