using System.Numerics;
using System.Runtime.InteropServices;

namespace Tamberlyn.Engine;

/// <summary>How a quad is filled.</summary>
public enum QuadFill : uint
{
    /// <summary>Textured, with linear filtering.</summary>
    Smooth,
    /// <summary>Textured, with sharp texel edges.</summary>
    Crisp,
    /// <summary>Vertex color only.</summary>
    Solid,
}

/// <summary>A UI vertex in its GPU layout: 24 bytes.</summary>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct UiVertex(Vector2 Position, Vector2 Uv, Pixel Color, QuadFill Fill);
