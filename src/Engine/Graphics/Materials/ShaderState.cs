namespace Tamberlyn.Engine;

enum CullMode { Off, Front, Back }

enum BlendMode { Off, Alpha, Add, Multiply }

/// <summary>A shader's fixed-function render state.</summary>
readonly record struct ShaderState(CullMode Cull, BlendMode Blend, bool WritesDepth, bool TestsDepth)
{
    public static readonly ShaderState Default = new(CullMode.Back, BlendMode.Off, true, true);
}
