using BenchmarkDotNet.Running;
using Tamberlyn.Game.Benchmarks;

// dotnet run -c Release --project benchmarks/Game -- --filter '*Light*'
// dotnet run -c Release --project benchmarks/Game -- walk        loads a world, walks through it and tells how long things took
if (args is ["walk", ..])
    WorldWalk.Run();
else
    BenchmarkSwitcher.FromAssembly(typeof(WorldWalk).Assembly).Run(args);
