namespace Tamberlyn.Tools.IconPainter.Drawing;

/// <summary>How a part stands out from the image: how far its rim is rounded, and how much it shines.</summary>
/// <param name="Rim">Width in pixels over which the surface rises from the edge; 0 is a flat cut-out.</param>
/// <param name="Gloss">Added to the light: positive for polished, negative for dull or shaded parts.</param>
/// <param name="Outlined">Whether a dark line separates the part from what lies beneath it.</param>
readonly record struct Form(float Rim, float Gloss = 0, bool Outlined = true)
{
    public static readonly Form Flat = new(0);
    public static readonly Form Edge = new(1.6f);
    public static readonly Form Soft = new(4);
    public static readonly Form Ball = new(9);

    /// <summary>The same form laid on without a line around it.</summary>
    public Form Bare => this with { Outlined = false };

    public Form Lit(float gloss) => this with { Gloss = gloss };
}
