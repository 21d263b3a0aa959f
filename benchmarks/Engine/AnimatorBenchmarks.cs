using BenchmarkDotNet.Attributes;
using Tamberlyn.Engine;

namespace Tamberlyn.Benchmarks;

/// <summary>A frame with 100 walking figures and nothing else.</summary>
[MemoryDiagnoser]
public class AnimatorBenchmarks
{
    [GlobalSetup]
    public void Build()
    {
        FrameLoop.Reset();
        for (var i = 0; i < 100; i++)
        {
            var animator = Assets.Load<FigureModel>("Models/Figures/person")!.Build().Add<Animator>();
            animator.Controller = Assets.Load<AnimatorController>("Animations/person");
            animator.SetBool("IsWalking", true);
        }
    }

    [Benchmark(Description = "A frame with 100 figures")]
    public void Frame() => FrameLoop.Run(1 / 60.0);
}
