using System.Text.RegularExpressions;
using SkiaSharp;
using Tamberlyn.Tools.IconPainter.Drawing;

namespace Tamberlyn.Tools.IconPainter;

/// <summary>The images of one folder by name, in the order in which contact sheets show them.</summary>
sealed class SpriteCatalog
{
    const int IconSize = 32;

    readonly List<(string Name, int Width, int Height, Action<Sketch> Draw)> entries = [];
    readonly HashSet<string> names = [];

    public void Add(string name, Action<Sketch> draw) => Add(name, IconSize, IconSize, draw);

    public void Add(string name, int width, int height, Action<Sketch> draw)
    {
        if (!names.Add(name)) throw new ArgumentException($"Bitmap \"{name}\" is drawn twice.", nameof(name));
        entries.Add((name, width, height, draw));
    }

    /// <summary>Draws one image, to be used in another.</summary>
    public Sketch Sketch(string name)
    {
        var (_, width, height, draw) = entries.Find(entry => entry.Name == name) is { Draw: not null } found ? found : throw new ArgumentException($"There is no image \"{name}\".", nameof(name));
        var sketch = new Sketch(width, height);
        draw(sketch);
        return sketch;
    }

    /// <summary>Draws every image whose name matches the pattern.</summary>
    public (string Name, SKBitmap Bitmap)[] Paint(string pattern = "")
    {
        var chosen = entries.Where(entry => Regex.IsMatch(entry.Name, pattern)).ToArray();
        var images = new (string, SKBitmap)[chosen.Length];
        Parallel.For(0, chosen.Length, i =>
        {
            var sketch = new Sketch(chosen[i].Width, chosen[i].Height);
            chosen[i].Draw(sketch);
            images[i] = (chosen[i].Name, sketch.ToBitmap());
        });
        return images;
    }
}
