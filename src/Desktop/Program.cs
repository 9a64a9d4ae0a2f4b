Console.WriteLine("wardens");
