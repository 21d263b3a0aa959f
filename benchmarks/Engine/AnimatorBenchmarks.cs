using System.Numerics;
using BenchmarkDotNet.Attributes;
using Tamberlyn.Engine;

namespace Tamberlyn.Benchmarks;

/// <summary>CPU time of a frame with 300 moving, walking cows: animation, culling, bone matrices and draw calls, excluding the driver.</summary>
[MemoryDiagnoser]
public class AnimatorBenchmarks
{
    readonly Figure[] figures = new Figure[300];

    [Params(60, 300)]
    public int InView { get; set; }

    [GlobalSetup]
    public void Build()
    {
        FrameLoop.Reset();
        Renderer.Start(SilentDriver.GetProcAddress, 1280, 720);
        new SceneObject("Camera").Add<Camera>();
        for (var i = 0; i < figures.Length; i++)
        {
            var figure = figures[i] = Assets.Load<FigureModel>("Models/Figures/Creatures/cow")!.Build();
            figure.Transform.Position = new Vector3(i % 20 - 10, 0, i < InView ? 30 : -30);
            // In a world, every creature has its own material for the light at its position.
            figure.Renderer.Material!.Color = Color.White;
            figure.Animator!.SetBool("IsWalk", true);
            figure.Animator.SetFloat("Speed", 1.8f);
        }
        for (var i = 0; i < 3; i++)
            Frame();
        if (figures.Count(figure => figure.IsVisible) != InView)
            throw new InvalidOperationException("The camera doesn't see the intended number of figures.");
    }

    [Benchmark(Description = "A frame with 300 figures")]
    public void Frame()
    {
        var rotation = Angles.FromEuler(0, Time.Frame % 360, 0);
        foreach (var figure in figures)
            figure.Transform.LocalRotation = rotation;
        FrameLoop.Run(1 / 60.0);
    }
}
