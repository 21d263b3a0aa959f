using System.Numerics;

namespace Tamberlyn.Tools.ScenePainter.World;

/// <summary>How a block fills its cell.</summary>
enum Form
{
    Cube,
    Liquid,
    Cross,
    Boxes,
}

/// <summary>How a block looks: its pictures and form, and the light that it gives.</summary>
sealed record Look(Texture Top, Texture Side, Texture Bottom, Form Form = Form.Cube)
{
    /// <summary>The parts of a block that is no full cube, in cell units.</summary>
    public (Vector3 Low, Vector3 High)[] Boxes { get; init; } = [];

    /// <summary>0 to 15, as far as the light reaches.</summary>
    public byte Glow { get; init; }

    /// <summary>Whether sky light passes.</summary>
    public bool Clear { get; init; }
}
