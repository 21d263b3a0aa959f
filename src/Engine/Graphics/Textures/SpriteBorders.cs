using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Nine-slice borders of a folder's sprites, from its "Borders.yaml": one number for all sides, or left, bottom, right, top.</summary>
sealed class SpriteBorders
{
    readonly Dictionary<string, Vector4> borders = [];

    /// <summary>The border of the sprite at an asset path, or zero if none is defined.</summary>
    public static Vector4 GetBorder(string path)
    {
        var slash = path.LastIndexOf('/');
        return slash >= 0 && Assets.Load<SpriteBorders>(path[..slash]) is { } folder ? folder.borders.GetValueOrDefault(path[(slash + 1)..]) : default;
    }

    public static SpriteBorders? Load(string folder)
    {
        if (Assets.FindFile(folder + "/Borders", ".yaml") is not { } file)
            return null;
        var result = new SpriteBorders();
        foreach (var (name, value) in DataNode.Load(file).Entries)
        {
            var sides = value.Items.Select(side => side.Float()).ToArray();
            result.borders[name] = sides.Length switch
            {
                1 => new Vector4(sides[0]),
                4 => new Vector4(sides[0], sides[1], sides[2], sides[3]),
                _ => throw value.Error("expected one number, or four for left, bottom, right and top"),
            };
        }
        return result;
    }
}
