using System.Numerics;
using System.Runtime.InteropServices;

namespace Tamberlyn.Engine;

/// <summary>A corner as the graphics card reads it: 24 bytes.</summary>
/// <param name="Slot">Which texture of the batch; <see cref="InterfaceBatch.NoTexture"/> for a plain colour.</param>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct InterfaceVertex(Vector2 Position, Vector2 Uv, Pixel Color, uint Slot);
