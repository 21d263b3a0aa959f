namespace Tamberlyn.Engine;

/// <summary>Content that can't be used, with its file and line.</summary>
public sealed class DataException(string file, int line, string fault) : Exception($"{file}:{line}: {fault}")
{
    public string File => file;

    public int Line => line;

    /// <summary>What is wrong there.</summary>
    public string Fault => fault;
}
