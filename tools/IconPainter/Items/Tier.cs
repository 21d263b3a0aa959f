using Tamberlyn.Tools.IconPainter.Drawing;

namespace Tamberlyn.Tools.IconPainter.Items;

/// <summary>One of the nine steps in which every tool, weapon and piece of armour is made.</summary>
/// <param name="Head">What the working part is made of.</param>
/// <param name="Shaft">The handle's material.</param>
/// <param name="Wrap">Grip, cloth and ribbons: a second sign that tells tiers of similar metals apart.</param>
/// <param name="Jewel">The stone set into the better pieces.</param>
sealed record Tier(string Name, Ramp Head, Ramp Shaft, Ramp Wrap, Ramp Jewel)
{
    static readonly Tier[] Metals =
    [
        new("Copper", Materials.Copper, Materials.Wood, Ramp.Of("#5f8f6a"), Materials.Turquoise),
        new("Iron", Materials.Iron, Materials.Wood, Ramp.Of("#8a4a3a"), Materials.Red),
        new("Silver", Materials.Silver, Materials.DarkWood, Ramp.Of("#3f6fc0"), Materials.Sapphire),
        new("Gold", Materials.Gold, Materials.DarkWood, Ramp.Of("#b8323e"), Materials.Ruby),
        new("Palladium", Materials.Palladium, Materials.DarkWood, Ramp.Of("#5d3f94"), Materials.Amethyst),
        new("Platinum", Materials.Platinum, Materials.DarkWood, Ramp.Of("#1f7f86"), Materials.Emerald),
        new("Titanium", Materials.Titanium, Ramp.Of("#4b4a5e"), Ramp.Of("#e08a2f"), Materials.Topaz),
    ];

    static readonly Tier Bony = new("Bone", Materials.Bone, Materials.Wood, Ramp.Of("#9a8468"), Materials.Stone);

    /// <summary>Wood first: tools, weapons and shields.</summary>
    public static readonly Tier[] OfTools =
        [new("Wood", Ramp.Of("#8f6440"), Ramp.Of("#bd9158"), Ramp.Of("#8aa04e"), Materials.Leaf), Bony, .. Metals];

    /// <summary>Leather first: everything that is worn.</summary>
    public static readonly Tier[] OfArmour =
        [new("Leather", Materials.Leather, Materials.Leather, Ramp.Of("#d9ac70"), Materials.Bone), Bony, .. Metals];

    public bool IsMetal => Array.IndexOf(Metals, this) >= 0;

    public bool IsPrecious => Array.IndexOf(Metals, this) >= 2;
}
