using SkiaSharp;

namespace Tamberlyn.Tools.InterfacePainter;

/// <summary>A picture to paint. All are grey and get their colour from the theme.</summary>
record struct Picture(string Name, int Width, int Height, Action<SKCanvas> Paint)
{
    public static implicit operator Picture((string Name, int Size, Action<SKCanvas> Paint) square) => new(square.Name, square.Size, square.Size, square.Paint);
}
