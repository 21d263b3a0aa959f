namespace Tamberlyn.Tools.IconPainter.Drawing;

/// <summary>The steps of a material's palette, from its outline to its highlight.</summary>
enum Tone
{
    Line,
    Dark,
    Shade,
    Base,
    Light,
    Shine,
}
