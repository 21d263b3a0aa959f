using System.Numerics;
using System.Runtime.InteropServices;

namespace Tamberlyn.Engine;

/// <summary>How a quad is filled.</summary>
public enum QuadFill : uint
{
    /// <summary>The texture, softly scaled.</summary>
    Smooth,
    /// <summary>The texture with straight edges between its pixels.</summary>
    Crisp,
    /// <summary>The colour alone.</summary>
    Plain,
}

/// <summary>A corner as the graphics card reads it: 24 bytes.</summary>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct InterfaceVertex(Vector2 Position, Vector2 Uv, Pixel Color, QuadFill Fill);
