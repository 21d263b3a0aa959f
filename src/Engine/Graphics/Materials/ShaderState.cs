namespace Tamberlyn.Engine;

enum CullMode { Off, Front, Back }

enum BlendMode { Off, Alpha, Add, Multiply }

/// <summary>What a shader asks of the graphics card besides its programs.</summary>
readonly record struct ShaderState(CullMode Cull, BlendMode Blend, bool WritesDepth, bool TestsDepth)
{
    public static readonly ShaderState Default = new(CullMode.Back, BlendMode.Off, true, true);
}
