namespace Tamberlyn.Tools.StructureMaker;

/// <summary>A structure while it is built. Blocks are named as in the game's files, with the state of their cell: "door south upper". The origin is the pivot.</summary>
sealed class Model(string name)
{
    readonly SortedDictionary<(int Y, int Z, int X), string> cells = [];

    public string Name => name;

    /// <summary>Lines of the file's head, such as "requireGroundFlattening: true".</summary>
    public List<string> Notes { get; } = [];

    /// <summary>The same name always gives the same structure.</summary>
    public Random Random { get; } = new(name.Aggregate(17, (hash, letter) => unchecked(hash * 31 + letter)));

    public string? this[int x, int y, int z]
    {
        get => cells.GetValueOrDefault((y, z, x));
        set
        {
            if (value is null)
                cells.Remove((y, z, x));
            else
                cells[(y, z, x)] = value;
        }
    }

    public IEnumerable<(int X, int Y, int Z, string Block)> Cells => cells.Select(cell => (cell.Key.X, cell.Key.Y, cell.Key.Z, cell.Value));

    public void Fill(int x0, int y0, int z0, int x1, int y1, int z1, string? block)
    {
        for (var x = Math.Min(x0, x1); x <= Math.Max(x0, x1); x++)
            for (var y = Math.Min(y0, y1); y <= Math.Max(y0, y1); y++)
                for (var z = Math.Min(z0, z1); z <= Math.Max(z0, z1); z++)
                    this[x, y, z] = block;
    }

    /// <summary>Only where nothing is yet.</summary>
    public void Add(int x, int y, int z, string block)
    {
        if (this[x, y, z] is null)
            this[x, y, z] = block;
    }

    /// <summary>An egg of leaves or rock with a ragged skin; 0 is smooth.</summary>
    public void Ball(float cx, float cy, float cz, float radius, float height, string block, double ragged = 0.25)
    {
        for (var x = (int)(cx - radius - 1); x <= cx + radius + 1; x++)
            for (var y = (int)(cy - height - 1); y <= cy + height + 1; y++)
                for (var z = (int)(cz - radius - 1); z <= cz + radius + 1; z++)
                {
                    var (dx, dy, dz) = ((x - cx) / radius, (y - cy) / height, (z - cz) / radius);
                    if (dx * dx + dy * dy + dz * dz + Random.NextDouble() * ragged <= 1)
                        Add(x, y, z, block);
                }
    }

    public void Disc(int cx, int y, int cz, float radius, string block, double gaps = 0)
    {
        for (var x = (int)(cx - radius - 1); x <= cx + radius + 1; x++)
            for (var z = (int)(cz - radius - 1); z <= cz + radius + 1; z++)
                if ((x - cx) * (x - cx) + (z - cz) * (z - cz) is var square && square <= radius * radius + 0.3f && (square == 0 || square < (radius - 1) * (radius - 1) || Random.NextDouble() >= gaps))
                    Add(x, y, z, block);
    }

    /// <summary>A branch: cells along a straight line.</summary>
    public void Line(int x0, int y0, int z0, int x1, int y1, int z1, string block)
    {
        var steps = Math.Max(Math.Abs(x1 - x0), Math.Max(Math.Abs(y1 - y0), Math.Abs(z1 - z0)));
        for (var i = 0; i <= steps; i++)
        {
            var part = steps == 0 ? 0 : (double)i / steps;
            this[(int)Math.Round(x0 + (x1 - x0) * part), (int)Math.Round(y0 + (y1 - y0) * part), (int)Math.Round(z0 + (z1 - z0) * part)] = block;
        }
    }

    /// <summary>Puts another structure into this one, turned by quarter turns.</summary>
    public void Put(Model other, int x, int y, int z, int turns = 0)
    {
        foreach (var (ox, oy, oz, block) in other.Cells)
        {
            var (tx, tz) = (turns & 3) switch { 0 => (ox, oz), 1 => (oz, -ox), 2 => (-ox, -oz), _ => (-oz, ox) };
            this[x + tx, y + oy, z + tz] = Turn(block, turns);
        }
    }

    public int Draw(int from, int to) => Random.Next(from, to + 1);

    public T Pick<T>(params ReadOnlySpan<T> choices) => choices[Random.Next(choices.Length)];

    static string Turn(string block, int turns)
    {
        string[] sides = ["north", "east", "south", "west"];
        var words = block.Split(' ');
        for (var i = 1; i < words.Length; i++)
            if (Array.IndexOf(sides, words[i]) is >= 0 and var side)
                words[i] = sides[(side + turns) & 3];
        return string.Join(' ', words);
    }
}
