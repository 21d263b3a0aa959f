using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>How a control shows what it is doing: by tints on its graphic and, where given, by other pictures.</summary>
public sealed record StateLook
{
    public static readonly StateLook Default = new();

    public Color Normal { get; init; } = Color.White;
    public Color Hovered { get; init; } = Color.White;
    public Color Pressed { get; init; } = new(0.85f, 0.85f, 0.85f);
    public Color Focused { get; init; } = Color.White;
    public Color Disabled { get; init; } = new(1, 1, 1, 0.45f);

    public Sprite? HoveredSprite { get; init; }
    public Sprite? PressedSprite { get; init; }
    public Sprite? FocusedSprite { get; init; }
    public Sprite? DisabledSprite { get; init; }

    /// <summary>How far the caption moves while the control is pressed.</summary>
    public Vector2 PressedShift { get; init; }

    /// <summary>Seconds from one tint to the next.</summary>
    public float FadeSeconds { get; init; } = 0.08f;
}
