using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>The tint, and optionally the sprite, that a control shows in each state.</summary>
public sealed record ControlStyle
{
    public static readonly ControlStyle Default = new();

    public Color Normal { get; init; } = Color.White;
    public Color Hovered { get; init; } = Color.White;
    public Color Pressed { get; init; } = new(0.85f, 0.85f, 0.85f);
    public Color Focused { get; init; } = Color.White;
    public Color Disabled { get; init; } = new(1, 1, 1, 0.45f);

    public Sprite? HoveredSprite { get; init; }
    public Sprite? PressedSprite { get; init; }
    public Sprite? FocusedSprite { get; init; }
    public Sprite? DisabledSprite { get; init; }

    /// <summary>Offset of the control's content while it is pressed.</summary>
    public Vector2 PressedOffset { get; init; }

    /// <summary>Duration of the fade between tints.</summary>
    public float FadeSeconds { get; init; } = 0.08f;
}
