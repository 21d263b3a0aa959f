using System.Text.RegularExpressions;
using Tamberlyn.Tools.IconPainter.Drawing;

namespace Tamberlyn.Tools.IconPainter;

/// <summary>All icons by name, in the order in which they are shown on contact sheets.</summary>
sealed class IconBook
{
    readonly List<(string Name, Action<Sketch> Draw)> _icons = [];
    readonly HashSet<string> _names = [];

    public int Count => _icons.Count;

    public void Add(string name, Action<Sketch> draw)
    {
        if (!_names.Add(name)) throw new ArgumentException($"Icon \"{name}\" is drawn twice.", nameof(name));
        _icons.Add((name, draw));
    }

    /// <summary>Draws every icon whose name matches the pattern.</summary>
    public (string Name, Sketch Picture)[] Paint(string pattern = "")
    {
        var chosen = _icons.Where(icon => Regex.IsMatch(icon.Name, pattern)).ToArray();
        var pictures = new (string, Sketch)[chosen.Length];
        Parallel.For(0, chosen.Length, i =>
        {
            var sketch = new Sketch();
            chosen[i].Draw(sketch);
            pictures[i] = (chosen[i].Name, sketch);
        });
        return pictures;
    }
}
