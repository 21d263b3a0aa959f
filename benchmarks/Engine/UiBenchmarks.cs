/*
 * Build creates one screen, and each benchmark changes one aspect of it before calling Frame,
 * which runs the engine for a sixtieth of a second and asks for the draw list. Frame alone is the
 * baseline to subtract from the others. All changes derive from one counter, so no two successive
 * calls set the same value.
 */
using BenchmarkDotNet.Attributes;
using Tamberlyn.Engine;

namespace Tamberlyn.Benchmarks;

/// <summary>A full screen: 200 buttons with captions and 200 lines of text.</summary>
[MemoryDiagnoser]
public class UiBenchmarks
{
    Canvas canvas = null!;
    /// <summary>
    /// Ends up as the last of the 200 labels, the one that ChangeText edits.
    /// </summary>
    Text label = null!;
    RectTransform panel = null!;
    CanvasGroup group = null!;
    int count;

    [GlobalSetup]
    public void Build()
    {
        FrameLoop.Reset();
        Screen.Resize(1920, 1080);
        canvas = Ui.Canvas("Screen");
        group = canvas.SceneObject.Add<CanvasGroup>();
        panel = Ui.Panel(canvas.Transform).Rect;
        // 400 cells in 10 columns make 40 rows, about 1818 by 1038 with the spacing, which fits
        // the screen of 1920 by 1080.
        var grid = Ui.Grid(panel, new(180, 24), columns: 10, spacing: 2);
        for (var i = 0; i < 200; i++)
        {
            Ui.Button(grid.Transform, $"Button {i}");
            label = Ui.Label(grid.Transform, $"Some line {i}", 18);
        }
        Frame();
        // A quad has four vertices.
        Console.WriteLine($"{canvas.GetDrawList().Vertices.Length / 4} quads in {canvas.GetDrawList().Batches.Length} batches");
    }

    [Benchmark(Description = "Nothing changes")]
    public void Frame()
    {
        FrameLoop.Run(1 / 60.0);
        canvas.GetDrawList();
    }

    [Benchmark(Description = "The whole screen fades")]
    public void Fade()
    {
        // Runs from 0.5 up to 0.896 and starts again: a count of 99 gives 0.5 + 99 / 250. The
        // group never becomes fully transparent or opaque.
        group.Alpha = 0.5f + ++count % 100 / 250f;
        Frame();
    }

    [Benchmark(Description = "The whole screen moves")]
    public void Move()
    {
        panel.AnchoredPosition = new(++count % 100, 0);
        Frame();
    }

    [Benchmark(Description = "One text changes")]
    public void ChangeText()
    {
        // The two texts differ in length, so the number of glyphs changes too.
        label.Value = ++count % 2 == 0 ? "Health 99" : "Health 100";
        Frame();
    }
}
