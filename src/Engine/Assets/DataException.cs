namespace Tamberlyn.Engine;

/// <summary>An error in a data file, with the file name and line number.</summary>
public sealed class DataException(string file, int line, string reason) : Exception($"{file}:{line}: {reason}")
{
    public string File => file;

    public int Line => line;

    /// <summary>The message without the file and line prefix.</summary>
    public string Reason => reason;
}
