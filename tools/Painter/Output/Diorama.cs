using System.Numerics;
using Tamberlyn.Engine;

namespace Tamberlyn.Painter;

/// <summary>A small piece of a world, to see how the images look together.</summary>
public sealed class Diorama(BlockTextureSet blockTextures)
{
    const int Width = 15, Height = 12;

    readonly Dictionary<(int X, int Y, int Z), string> cells = [];

    public Bitmap Draw(Func<Bitmap, Bitmap> style, int size)
    {
        Build();
        var faces = cells.SelectMany(cell => Faces(cell.Key, cell.Value)).ToList();
        var styled = new Dictionary<string, Bitmap>();
        Bitmap GetTexture(string name)
        {
            if (!styled.TryGetValue(name, out var image))
            {
                var parts = name.Split(' ');
                styled[name] = image = parts.Length == 2 ? style(blockTextures.Faces.Face(parts[0], parts[1])) : blockTextures.Decor.Textures[name];
            }

            return image;
        }

        return new ModelView(size, 45, 32).Draw(faces, GetTexture);
    }

    void Build()
    {
        cells.Clear();
        var hills = Field.Patches("diorama", 3, 3, 2, 16);
        var random = new SeededRandom("diorama");
        for (var x = 0; x < Width; x++)
            for (var z = 0; z < Width; z++)
            {
                // The land falls towards the front left corner, where a pond lies.
                var top = (int)(3.4f + hills[x, z] * 2.2f + (x + Width - z) * 0.09f);
                var pond = (x - 3) * (x - 3) + (z - 11) * (z - 11) < 10;
                if (pond) top = 3;
                for (var y = 0; y <= top; y++)
                    cells[(x, y, z)] = y == top ? pond ? "sand" : "dirtGrassGreen" : y > top - 2 ? "dirt" : Vein(random);
                if (pond)
                {
                    cells[(x, top, z)] = "water";
                    cells[(x, top - 1, z)] = "sand";
                    continue;
                }

                var growth = random.Below(9);
                if (growth < 4) cells[(x, top + 1, z)] = new[] { "herbGreen", "flowerPoppy", "herbGreenLight", "flowerCornflower" }[growth];
            }

        Tree(10, 4, "woodOak", "leafGreen");
        Tree(4, 3, "woodBirch", "leafGreenLight");
        var ground = Ground(10, 10);
        for (var y = 1; y < 4; y++)
            for (var x = 8; x < 13; x++)
                for (var z = 8; z < 12; z++)
                {
                    var wall = x is 8 or 12 || z is 8 or 11;
                    var corner = x is 8 or 12 && z is 8 or 11;
                    cells.Remove((x, ground + y, z));
                    if (wall) cells[(x, ground + y, z)] = corner ? "woodSpruce" : y == 2 && x is 9 or 11 ? "glassWhite" : y == 1 ? "brickGray" : "plankBirch";
                }

        for (var x = 7; x < 14; x++)
            for (var z = 7; z < 13; z++) cells[(x, ground + 4, z)] = x is 7 or 13 || z is 7 or 12 ? "plankSpruce" : "brickRed";
        cells.Remove((10, ground + 2, 11));
        cells[(10, ground + 1, 11)] = "model door";
        cells[(7, Ground(7, 12) + 1, 12)] = "model chest";
        cells[(6, Ground(6, 9) + 1, 9)] = "model bonfire";
        cells[(13, Ground(13, 13) + 1, 13)] = "model lamp";
    }

    static string Vein(SeededRandom random) => random.Below(14) switch { 0 => "oreCoal", 1 => "oreIron", 2 => "oreGold", 3 => "oreDiamond", 4 => "andesite", _ => "stone" };

    int Ground(int x, int z) => Enumerable.Range(0, Height).Last(y => cells.GetValueOrDefault((x, y, z)) is "dirtGrassGreen" or "dirt");

    void Tree(int x, int z, string trunk, string leaf)
    {
        var foot = Ground(x, z);
        for (var dx = -2; dx <= 2; dx++)
            for (var dz = -2; dz <= 2; dz++)
                for (var dy = 3; dy <= 6; dy++)
                    if (Math.Abs(dx) + Math.Abs(dz) + Math.Max(0, dy - 4) * 1.3f < 3.6f) cells[(x + dx, foot + dy, z + dz)] = leaf;
        for (var y = 1; y < 5; y++) cells[(x, foot + y, z)] = trunk;
    }

    IEnumerable<ModelFace> Faces((int X, int Y, int Z) cell, string block)
    {
        var offset = new Vector3(cell.X, cell.Y, cell.Z);
        if (block.StartsWith("model ", StringComparison.Ordinal))
            return BoxModel.Load("Models/Blocks/" + block[6..])!.Faces.Select(face => Moved(face, offset));
        if (IsPlant(block))
            return Boxes($"{{from: [2, 0, 16], to: [30, 32, 16], texture: {block} side, rotation: [0, 45, 0]}}, {{from: [2, 0, 16], to: [30, 32, 16], texture: {block} side, rotation: [0, -45, 0]}}", offset);
        var sides = new[] { ("left", -1, 0, 0), ("right", 1, 0, 0), ("bottom", 0, -1, 0), ("top", 0, 1, 0), ("back", 0, 0, -1), ("front", 0, 0, 1) };
        var shown = sides.Select(side => $"{side.Item1}: {(IsOpen(block, (cell.X + side.Item2, cell.Y + side.Item3, cell.Z + side.Item4)) ? $"{block} {side.Item1}" : "none")}");
        return Boxes($"{{from: [0, 0, 0], to: [32, {(block == "water" ? 28 : 32)}, 32], {string.Join(", ", shown)}}}", offset);
    }

    bool IsOpen(string block, (int, int, int) beside) =>
        !cells.TryGetValue(beside, out var other) || other != block && (IsPlant(other) || other.StartsWith("model ", StringComparison.Ordinal) || other is "water" or "glassWhite");

    static bool IsPlant(string block) => block.StartsWith("flower", StringComparison.Ordinal) || block.StartsWith("herb", StringComparison.Ordinal);

    static IEnumerable<ModelFace> Boxes(string boxes, Vector3 offset) =>
        BoxModel.Read(DataNode.Parse(new StringReader($"boxes: [{boxes}]"), "diorama")).Faces.Select(face => Moved(face, offset));

    static ModelFace Moved(ModelFace face, Vector3 offset)
    {
        ModelVertex Move(ModelVertex corner) => corner with { Position = corner.Position + offset };
        return face with { A = Move(face.A), B = Move(face.B), C = Move(face.C), D = Move(face.D) };
    }
}
