using BenchmarkDotNet.Running;

// dotnet run -c Release --project benchmarks/Engine -- --filter '*Interface*'
BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args);
