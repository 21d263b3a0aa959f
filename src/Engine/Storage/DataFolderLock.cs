namespace Tamberlyn.Engine;

/// <summary>
/// Keeps a second copy of the application from using the same data folder, where each would overwrite the other's settings and saves.
/// The operating system releases the lock when the process ends, however it ends.
/// </summary>
static class DataFolderLock
{
    const string FileName = "running.lock";

    // The results of opening a file that another process has locked.
    const int LinuxWouldBlock = 11;
    const int MacWouldBlock = 35;
    const int WindowsSharingViolation = unchecked((int)0x80070020);

    /// <summary>Throws <see cref="StartupException"/> if the folder is in use. Returns null if it is read-only, where nothing can be overwritten.</summary>
    public static IDisposable? Acquire(string folder)
    {
        try
        {
            return new FileStream(Path.Combine(folder, FileName), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException error) when (error.HResult is LinuxWouldBlock or MacWouldBlock or WindowsSharingViolation)
        {
            throw new StartupException($"The game is already running.\nA second copy needs a data folder of its own; {folder} is in use.");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }
}
